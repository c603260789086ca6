import { readdirSync } from 'node:fs';
import react from '@vitejs/plugin-react';
import { pick } from 'es-toolkit';
import { defineConfig } from 'vite';
import project from './package.json' with { type: 'json' };
import { gatherLicenses } from './tools/licenses.mjs';

const files = ['app-kit', 'engine-client'].flatMap((folder) => readdirSync(folder, { recursive: true }).map((file) => `${folder}/${file}`));
const modules = files.flatMap((file) => /(.*)\.tsx?$/.exec(file)?.[1] ?? []);
/** Every other package is in the code. These would do harm twice, or differ between browsers and Node. */
const packages = ['react', 'react-dom', 'socket.io-client', 'openid-client'] as const;

/** A package for other applications: each module of the app kit and of the engine client, under the path that it has here. */
export default defineConfig({
  plugins: [
    react(),
    {
      name: 'package',
      generateBundle() {
        const { name, version } = project;
        const exports = { './styles.css': './styles.css', './*': { types: './*.d.ts', default: './*.js' } };
        const peerDependencies = Object.fromEntries(packages.map((name) => [name, `^${project.dependencies[name]}`]));
        const peerDependenciesMeta = { react: { optional: true }, 'react-dom': { optional: true } }; // a worker draws nothing
        const dependencies = pick(project.dependencies, ['bpmn-js', 'diagram-js']); // their types stand in ours
        const manifest = { name, version, type: 'module', exports, dependencies, peerDependencies, peerDependenciesMeta };
        this.emitFile({ type: 'asset', fileName: 'package.json', source: JSON.stringify(manifest, null, 2) });
        this.emitFile({ type: 'asset', fileName: 'licenses.txt', source: gatherLicenses() });
      },
    },
  ],
  build: {
    outDir: 'dist-library',
    minify: false,
    lib: { entry: Object.fromEntries(modules.map((module) => [module, module])), formats: ['es'], cssFileName: 'styles' },
    rolldownOptions: { external: new RegExp(`^(${packages.join('|')})(/|$)`) },
  },
});
