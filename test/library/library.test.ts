/*
 * Installs the freshly built library in a guest package and uses it from there as a foreign
 * application would, by importing it in Node and by compiling against its types. beforeAll fills
 * modules with the names that both tests go through, and run starts a Node script in the guest
 * folder, so that names like quarrow/… are looked up from there.
 */
import { spawnSync } from 'node:child_process';
import { cpSync, mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeAll, expect, test } from 'vitest';
import { root } from '../../tools/build.mjs';

/** Another application that has installed the library. It finds the packages that the library needs further up. */
const guest = join(root, 'node_modules/.tmp/guest');
const library = join(guest, 'node_modules/quarrow');
let modules: string[];

beforeAll(() => {
  // Without this, modules that the library no longer has would stay from an earlier run and be
  // tested too.
  rmSync(guest, { recursive: true, force: true });
  mkdirSync(guest, { recursive: true });
  // The guest folder must exist by now, because run uses it as the working directory and the
  // process could not start otherwise.
  expect(run(join(root, 'tools/library.mjs'))).toMatchObject({ status: 0 });
  cpSync(join(root, 'dist-library'), library, { recursive: true });
  // The names need forward slashes to serve in an import, whatever the platform puts between
  // folders.
  const files = ['app-kit', 'engine-client'].flatMap((folder) =>
    readdirSync(join(library, folder), { recursive: true }).map((name) => `${folder}/${String(name).replaceAll('\\', '/')}`),
  );
  // Declarations end in .ts and drop out here. app-kit/diagram-viewer/BPMNViewer.js becomes
  // app-kit/diagram-viewer/BPMNViewer.
  modules = files.filter((name) => name.endsWith('.js')).map((name) => name.slice(0, -3));
});

const run = (...args: string[]) => spawnSync(process.execPath, args, { cwd: guest, encoding: 'utf8' });

test('where pages are drawn on a server, all modules can be imported but those that draw diagrams, which have a lazy form', () => {
  // Catches each failure on its own, so one module does not hide the others. The exit at the end
  // is for modules that would keep the process alive.
  const script = `for (const name of ${JSON.stringify(modules)})
    await import('quarrow/' + name).catch(({ message }) => console.log(name + ': ' + message));
  process.exit(0)`;
  writeFileSync(join(guest, 'server.mjs'), script);
  const components = [
    'diagram-viewer/BPMNViewer',
    'documentation-inspector/DiagramDocumentationInspector',
    'heatmap/ProcessModelHeatmapViewer',
    'process-instance-inspector/ProcessInstanceInspector',
  ];
  const parts = [
    'diagram-drawing/DiagramTextRenderer',
    'diagram-drawing/diagramModule',
    'diagram-viewer/kit',
    'process-instance-inspector/InstanceDiagram',
  ];
  const failures = run('server.mjs').stdout.trim().split('\n');
  // Exact in both directions: a module that newly needs a document fails the test, and so does a
  // listed one that no longer does.
  expect(failures.toSorted()).toEqual([...components, ...parts].map((name) => `app-kit/${name}: document is not defined`).toSorted());
  // Only the first slash is replaced, so diagram-viewer/BPMNViewer must have a
  // diagram-viewer/LazyBPMNViewer beside it.
  expect(modules).toEqual(expect.arrayContaining(components.map((name) => `app-kit/${name.replace('/', '/Lazy')}`)));
});

test.each([
  ['a Node program', /^engine-client/, { module: 'nodenext' }],
  ['a page', /./, { module: 'esnext', moduleResolution: 'bundler', jsx: 'react-jsx' }],
])('the types of the library compile in %s', (_, pattern, options) => {
  // Numbered namespaces keep equal export names of different modules from colliding.
  const imports = modules.filter((name) => pattern.test(name)).map((name, index) => `export * as m${index} from 'quarrow/${name}';`);
  writeFileSync(join(guest, 'program.ts'), imports.join('\n'));
  // skipLibCheck is not set, so the compiler also checks the declaration files themselves and not
  // just their use.
  const compilerOptions = {
    target: 'es2022',
    lib: ['es2024', 'dom', 'dom.iterable'],
    types: ['node'],
    strict: true,
    noEmit: true,
    ...options,
  };
  writeFileSync(join(guest, 'tsconfig.json'), JSON.stringify({ compilerOptions, files: ['program.ts'] }));
  // The compiler writes its errors to stdout, so a failure shows them in the comparison.
  expect(run(join(root, 'node_modules/typescript/bin/tsc'))).toMatchObject({ status: 0, stdout: '' });
});
