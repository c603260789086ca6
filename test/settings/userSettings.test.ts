/*
 * Edits the user settings as text in their own editor and checks what reaches the settings, what
 * survives a restart, and what ends up in the report. openSettings builds a workbench with the two
 * extensions, opens the document and returns its model with a save function. A restart is a second
 * call with the same slots, the map in which the workbench keeps its stored data. The settings can
 * also be changed directly, which plays the part of changes made elsewhere.
 */
import { expect, test } from 'vitest';
import { buildReport } from '../../extensions/aboutpage/buildReport';
import * as settings from '../../extensions/settings';
import { UserSettingsDocumentModel } from '../../extensions/settings/UserSettingsDocumentModel';
import * as std from '../../extensions/std';
import { createTestHalvek } from '../workbench/createTestHalvek';

const stored = { 'workbench.theme': 'dark', 'own.list': [1, 2] };

async function openSettings(slots = new Map<string, string>()) {
  const { halvek } = createTestHalvek({
    slots,
    restoreFromLastSession: true,
    packagedExtensions: { './std/index': async () => std, './settings/index': async () => settings },
  });
  // Draws nothing, but offers the registerIcon that extensions may call while they load.
  halvek.icons.setComponent(Object.assign(() => null, { registerIcon() {} }));
  await halvek.initialize(async () => {
    for (const name of ['std', 'settings']) await halvek.extensions.requirePackagedExtension(name);
  });
  halvek.commands.executeCommand('settings.openUserSettings');
  const editorDocument = halvek.editors.getEditorDocumentByUri('about:settings')!;
  const model = await halvek.editors.getEditorDocumentModel(editorDocument, UserSettingsDocumentModel);
  return { halvek, model, editorDocument, slots, save: () => halvek.editors.saveEditorDocument(editorDocument) };
}

// Broken JSON, valid JSON that is not an object, and an empty text are all refused.
test.each(['{ "workbench.theme": "light", "own.list": }', '["light"]', ''])(
  'the text %j changes no setting and is still there after a restart',
  async (text) => {
    const { halvek, model, editorDocument, save, slots } = await openSettings();
    halvek.settings.merge(stored);
    model.updateSettingsAsString(text);
    expect(await save()).toBe(false);
    expect(halvek.settings.UNSAFE_getSerializedData()).toEqual(stored);
    expect(editorDocument.hasUnsavedChanges).toBe(true);
    // Stores the unsaved text in the slots at once; the next start reads it from there.
    halvek.editors.storeLayoutNow();
    const next = await openSettings(slots);
    expect(next.model.getSettingsAsString()).toBe(text);
    expect(next.editorDocument.hasUnsavedChanges).toBe(true);
  },
);

test('comments outlast a restart and changes by others, also when nothing but a comment is new', async () => {
  const { halvek, model, save, slots } = await openSettings();
  halvek.settings.set('workbench.theme', 'dark');
  // The comment contains quotes and "//" of its own, which must not be taken for the start of a
  // string or of another comment. The value equals the one already set, so the comment is all
  // there is to save.
  model.updateSettingsAsString('{\n  // easier on the eyes\n  "workbench.theme": "dark" /* at "night" // */\n}');
  expect(await save()).toBe(true);
  const next = await openSettings(slots);
  next.halvek.settings.set('own.key', 1);
  // The new key needs a comma after "dark", and it has to go before the comment, not behind it.
  expect(next.model.getSettingsAsString()).toContain('// easier on the eyes\n  "workbench.theme": "dark", /* at "night" // */');
  expect(next.editorDocument.hasUnsavedChanges).toBe(false);
});

test('saving keeps what was changed elsewhere while the text had edits', async () => {
  const { halvek, model, save } = await openSettings();
  halvek.settings.merge({ ...stored, 'own.old': true });
  model.updateSettingsAsString('{ "workbench.theme": "light", "own.list": [1, 2], "own.old": true, "own.new": 1 }');
  // Compared with the start, the text changed the theme and added own.new. Elsewhere the theme and
  // the list changed, own.other was added and own.old is gone. Where both sides changed the theme,
  // the text wins; what the text left alone follows the other side.
  halvek.settings.merge({ 'workbench.theme': 'blue', 'own.list': [1, 2, 3], 'own.other': 2 });
  // Unsaved edits are not overwritten by the change from elsewhere.
  expect(model.getSettingsAsString()).toContain('"own.new"');
  await save();
  expect(halvek.settings.UNSAFE_getSerializedData()).toEqual({
    'workbench.theme': 'light',
    'own.list': [1, 2, 3],
    'own.new': 1,
    'own.other': 2,
  });
});

test('the report for the makers holds the settings, but not the keys to the engines', async () => {
  const { halvek } = await openSettings();
  halvek.settings.merge({ ...stored, 'engines.customRootAccessTokens': { 'http://engine': 'secret' } });
  const versions = { shell: '', browser: '', runtime: '', scriptEngine: '' };
  const report = buildReport(
    halvek,
    { architecture: 'x64', versions },
    { os: '', cpu: '', storage: '', memory: '', graphics: '', docker: '' },
  );
  expect(report).toContain('"workbench.theme": "dark"');
  // Neither the token nor the name of its setting may appear.
  expect(report).not.toMatch(/secret|customRootAccessTokens/);
});
