// For measurements that need a page: NODE_ENV=production npx vitest run --config bench/pages.config.ts
import config from '../vitest.config.ts';

const [, page] = config.test!.projects as { test: object }[];

// biome-ignore lint/style/noDefaultExport: the form of such files
export default { test: { projects: [{ ...page, test: { ...page!.test, include: ['bench/**/*.page.ts'], testTimeout: 120_000 } }] } };
