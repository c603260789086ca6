// For measurements that need a page: NODE_ENV=production npx vitest run --config bench/pages.config.ts
import config from '../vitest.config.ts';

const [, page] = config.test!.projects as { test: object }[];
const test = { ...page!.test, include: ['bench/**/*.page.ts'], testTimeout: 600_000 };

// a cache of its own: the tests need the packages as they are built for development
// biome-ignore lint/style/noDefaultExport: the form of such files
export default { test: { projects: [{ ...page, cacheDir: 'node_modules/.tmp/bench-pages', test }] } };
