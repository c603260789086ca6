/*
 * Starts workbenches under different options and checks what they load, restore, open and report.
 * `createTestHalvek` takes the surroundings of a window: files, stored slots, extensions and the
 * command line. `initialize` then runs the start, though some checks need just the constructed
 * workbench. Steps such as "ready" follow on timers, so fake time has to be advanced after it. Two
 * starts that share one `slots` map act as a window and its reload.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { HalvekOptions } from '../../workbench/HalvekOptions';
import { createTestHalvek } from './createTestHalvek';

beforeEach(() => {
  vi.useFakeTimers();
  // This keeps expected errors out of the output, and the test of the failing restore step reads
  // the recorded calls.
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => void vi.useRealTimers());

const solution = (baseUri: string) => JSON.stringify({ solution: { id: 's', name: 'orders', baseUri, projects: [] } });
const openCommand = 'std.solution.openDirectory';

test('an extension that fails is reported, the next one loads, and "ready" arrives', async () => {
  // The keys are module paths: the name "bad" is looked up as `./bad/index`. "missing" has no key,
  // which gives the error of a module that can't be found.
  const { halvek } = createTestHalvek({
    packagedExtensions: {
      './bad/index': async () => ({
        onLoad() {
          throw new Error('No luck.');
        },
      }),
      './good/index': async () => ({ onLoad: ({ commands }: typeof halvek) => commands.register('good.run', () => {}) }),
    },
  });
  const onReady = vi.fn();
  halvek.events.on('ready', onReady);
  await halvek.initialize(async ({ extensions }) => {
    // The calls are awaited in turn, so a rejection from "bad" would keep "good" from loading.
    for (const name of ['bad', 'good', 'missing']) await extensions.requirePackagedExtension(name);
  });
  // "ready" comes from a timer, not from `initialize` itself.
  expect(onReady).not.toHaveBeenCalled();
  vi.advanceTimersByTime(73);
  expect(onReady).toHaveBeenCalledOnce();
  expect(halvek.commands.isRegistered('good.run')).toBe(true);
  // "bad" is listed although its `onLoad` threw, since its module was loaded; "missing" never got
  // that far.
  expect(halvek.extensions.getLoadedExtensions().map(({ name }) => name)).toEqual(['bad', 'good']);
  expect(halvek.notifications.getAllNotifications().map(({ options }) => [options.source, options.content])).toEqual([
    ['pack:bad', "Error while loading extension 'bad'.\n\nNo luck."],
    ['pack:missing', "Error while loading extension 'missing'.\n\nCannot find module './missing/index'"],
  ]);
});

test('an extension directory brings its own script, which can load no other module', async () => {
  // The first `package.json` ends with a comment, which plain `JSON.parse` would refuse. The
  // second script fails while it is loaded, and the third package lacks `main` and `version`;
  // neither may stop the first.
  const { halvek } = createTestHalvek({
    files: {
      '/ext/one/package.json': '{ "name": "first", "main": "main.js", "version": "1.2.0" } // mine',
      '/ext/one/main.js': 'exports.onLoad = (halvek) => halvek.commands.register("first.run", () => 1);',
      '/ext/two/package.json': '{ "name": "second", "main": "main.js", "version": "1.0.0" }',
      '/ext/two/main.js': 'require("fs");',
      '/ext/three/package.json': '{ "name": "third" }',
    },
  });
  await halvek.extensions.requireAllExtensionsInDirectory('file:///ext');
  expect(halvek.commands.executeCommand('first.run')).toBe(1);
  expect(halvek.extensions.getLoadedExtensions()).toMatchObject([{ name: 'first', version: '1.2.0', type: 'dynamic-by-uri' }]);
  expect(halvek.notifications.getAllNotifications().map(({ options }) => options)).toMatchObject([
    { source: 'ext:two', content: expect.stringContaining("Cannot find module 'fs'") },
    { source: 'ext:three', content: expect.stringContaining('Expected package.json to contain fields') },
  ]);
});

// `/gone.bpmn` is not among the files and is skipped. In the second row `/a.bpmn` is named twice,
// as argument and as test file, but must be opened once, after the folder.
test.each<[string, Partial<HalvekOptions>, string[]]>([
  ['folders and files in their order', { startupArgs: { _: ['/orders', '/gone.bpmn', '/a.bpmn'] } }, ['file:///orders', 'file:///a.bpmn']],
  [
    'the named paths under test',
    { startupArgs: { _: ['/a.bpmn'], 'test-file': '/a.bpmn', 'test-solution': '/orders' }, environment: { APP_TEST: 'true' } },
    ['file:///orders', 'file:///a.bpmn'],
  ],
  ['nothing after a reload', { startupArgs: { _: ['/a.bpmn'] }, isReload: true }, []],
])('the command line opens %s', async (_, options, expected) => {
  const { halvek } = createTestHalvek({ ...options, files: { '/orders/b.bpmn': '', '/a.bpmn': '' } });
  // Folders go through a command and files through the editors. Both write to one list, so that
  // the order between them is checked as well.
  const opened: string[] = [];
  halvek.commands.register(openCommand, (uri: string) => opened.push(uri));
  vi.spyOn(halvek.editors, 'focusOrOpenEditorDocument').mockImplementation((async (uri: string) => opened.push(uri)) as any);
  await halvek.initialize();
  await vi.advanceTimersByTimeAsync(100);
  expect(opened).toEqual(expected);
});

test.each([
  ['the option of a start wins over the stored setting', false, false],
  ['after a reload the setting stays as the user left it', true, true],
])('%s', (_, isReload, expected) => {
  // The stored value is true and the option says false: a fresh start gives false, a reload true.
  // It is read without `initialize`, so the choice must be made before that.
  const slots = new Map([['xqj/Settings', '{ "workbench.restoreAppFromPreviousSession": true }']]);
  const { settings } = createTestHalvek({ slots, isReload, restoreFromLastSession: false }).halvek;
  expect(settings.get('workbench.restoreAppFromPreviousSession')).toBe(expected);
});

test('a window that was loaded again and again keeps its documents, but shows none of them', async () => {
  const slots = new Map<string, string>();
  const start = async (hidesDocuments: boolean) => {
    const { halvek } = createTestHalvek({ slots, isReload: true, hidesDocuments });
    // The type must be registered before `initialize`, which restores the editors. The pattern
    // `/./` accepts any address that isn't empty.
    halvek.editors.registerDocumentType('text', { uriMatch: /./, rendererKey: 'text', rendererConstructor: () => null, icon: '' });
    await halvek.initialize();
    return halvek.editors;
  };
  const before = await start(false);
  before.focusOrOpenEditorDocument('file:///a.txt');
  // Writes the layout into `slots` now, where the second start finds it.
  before.storeLayoutNow();
  const after = await start(true);
  expect(after.getActiveEditorDocuments()).toEqual([]);
  expect(after.getOpenEditorDocuments().map(({ uri }) => uri)).toEqual(['file:///a.txt']);
});

test('a restore step that fails stops neither the rest nor "ready"', async () => {
  const { halvek } = createTestHalvek();
  vi.spyOn(halvek.panes, 'restoreFromLastSession').mockImplementation(() => {
    throw new Error('Broken layout.');
  });
  const restoreEditors = vi.spyOn(halvek.editors, 'restoreFromLastSession');
  await halvek.initialize();
  expect(restoreEditors).toHaveBeenCalledOnce();
  expect(halvek.isInitialized).toBe(true);
  // The error is thrown again from a timer, so it surfaces here, when fake time moves on, and not
  // in `initialize`.
  expect(() => vi.advanceTimersByTime(10)).toThrow('Broken layout.');
  // The pattern repeats the spelling of the logged text, "Defered", and has to change together
  // with it.
  expect(console.error).toHaveBeenCalledWith(expect.stringMatching(/^Defered Error \(during postInitialize: /));
});

test('the title names the document and the folder', async () => {
  const slots = new Map([['xqj/instance-0/Solution', solution('file:///docs/orders')]]);
  const { halvek } = createTestHalvek({ client: 'electron', slots, files: { '/docs/orders/a.bpmn': '' } });
  const focused = vi.spyOn(halvek.editors, 'getFocusedEditorDocument');
  // Covers three cases: no document gives the product name, a label comes before the folder, and
  // an empty label leaves the folder alone, without a dash.
  const titles = [null, { label: 'a.bpmn' }, { label: '' }].map((editorDocument) => {
    focused.mockReturnValue(editorDocument as any);
    halvek.updateWindowTitleIfElectron();
    return document.title;
  });
  expect(titles).toEqual([`${halvek.env.productNameWithReleaseChannel} — orders`, 'a.bpmn — orders', 'orders']);

  await halvek.initialize();
  const script = { label: '' } as EditorDocument;
  focused.mockReturnValue(script);
  // Once the workbench is initialized, a new label of the focused document has to reach the title
  // without a call to `updateWindowTitleIfElectron`.
  halvek.editors.updateEditorDocumentLabel(script, '↳ Script');
  expect(document.title).toBe('↳ Script — orders');
});

test('what nobody catches is shown, an error that is raised twice only once', () => {
  const { halvek } = createTestHalvek({ addWindowErrorHandlers: true });
  const error = new Error('Lost.');
  // The fields are put on plain events. The same error object twice gives one notification, and an
  // event whose `error` is null gives none.
  for (const event of [{ error }, { error }, { error: null }]) window.dispatchEvent(Object.assign(new Event('error'), event));
  window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason: new Error('Gone.') }));
  const contents = halvek.notifications.getAllNotifications().map(({ options }) => `${options.source}: ${options.content}`);
  expect(contents).toEqual(['window: Error: Lost.', 'window: Error: Gone.']);
  const showError = vi.fn();
  // With this command registered, errors go to it along with their source. `error` has been shown
  // before and still arrives, so an earlier showing alone must not suppress it.
  halvek.commands.register('std.notifications.showError', showError);
  window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason: error }));
  expect(showError.mock.calls).toEqual([[error, 'window']]);
});
