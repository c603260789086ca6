// Bundles the development engine, its authority and its low-code editor, which Node can't run as TypeScript, and starts them.
// Run: node tools/engine.mjs [--port 56100] [--state-file engine.json] [--authority http://…] [--root-token …] [--authority-port 56120] [--low-code-port 56130]
import { pathToFileURL } from 'node:url';
import { build } from 'vite';

const outDir = 'node_modules/.tmp/engine';
await build({
  configFile: false,
  logLevel: 'warn',
  build: {
    ssr: 'test/engine/runEngine.ts',
    outDir,
    target: 'node20',
    minify: false,
    rolldownOptions: { output: { entryFileNames: 'engine.mjs' } },
  },
});
await import(pathToFileURL(`${outDir}/engine.mjs`).href);
