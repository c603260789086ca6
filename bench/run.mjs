// Runs one measurement in Node: node bench/run.mjs <name of a file in this folder, without its ending>
import { build } from 'vite';

const name = process.argv[2];
await build({
  configFile: false,
  logLevel: 'warn',
  define: { __PRODUCT_INFO__: '{}' }, // no measurement depends on the build
  ssr: { noExternal: true },
  build: {
    ssr: true,
    outDir: 'node_modules/.tmp/bench',
    emptyOutDir: false,
    target: 'node20',
    rolldownOptions: { input: { [name]: `bench/${name}.ts` }, output: { entryFileNames: '[name].mjs' } },
  },
});
await import(`../node_modules/.tmp/bench/${name}.mjs`);
