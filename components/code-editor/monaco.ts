// The one code-editor kit of the window: core, editing features, and only the languages that the workbench shows.
import { errorHandler } from 'monaco-editor/base/common/errors';
import * as monaco from 'monaco-editor/editor';
import { EDITOR_FONT_DEFAULTS } from 'monaco-editor/editor/common/config/fontInfo';
import 'monaco-editor/features/register.all';
import 'monaco-editor/languages/definitions/css/register';
import 'monaco-editor/languages/definitions/html/register';
import 'monaco-editor/languages/definitions/javascript/register';
import 'monaco-editor/languages/definitions/typescript/register';
import 'monaco-editor/languages/definitions/xml/register';
import 'monaco-editor/languages/definitions/yaml/register';
import EditorWorker from 'monaco-editor/editor/editor.worker?worker';
import JsonWorker from 'monaco-editor/languages/features/json/json.worker?worker';
import { jsonDefaults } from 'monaco-editor/languages/features/json/register';
import * as typescript from 'monaco-editor/languages/features/typescript/register';
import TsWorker from 'monaco-editor/languages/features/typescript/ts.worker?worker';
import { publishSharedInstance } from '../getSharedInstance';
import { defineThemes } from './themes';

self.MonacoEnvironment = {
  getWorker: (_id, label) =>
    label === 'json' ? new JsonWorker() : label === 'javascript' || label === 'typescript' ? new TsWorker() : new EditorWorker(),
};

const { unexpectedErrorHandler } = errorHandler;
errorHandler.unexpectedErrorHandler = (error) => {
  if (/ is disposed!$/.test(error.message)) return; // suggestions have come for a field that the user has left
  unexpectedErrorHandler(error);
};

// the kit puts its own fonts behind the given ones: a "monospace" there would also count for the "sans-serif" before it
EDITOR_FONT_DEFAULTS.fontFamily = 'Arial';

// scripts are expressions and fragments: most of what a checker would say about them is wrong; and what runs without being asked would
// load the compiler for every script that is shown
const unasked = { diagnostics: false, codeActions: false, documentHighlights: false, documentSymbols: false, inlayHints: false };
for (const defaults of [typescript.javascriptDefaults, typescript.typescriptDefaults])
  defaults.setModeConfiguration({ ...defaults.modeConfiguration, ...unasked });
typescript.javascriptDefaults.setCompilerOptions({ target: typescript.ScriptTarget.ES5, allowNonTsExtensions: true, lib: ['es2019'] });
jsonDefaults.setDiagnosticsOptions({ ...jsonDefaults.diagnosticsOptions, comments: 'ignore' }); // settings have some
monaco.languages.register({ id: 'xml', extensions: ['.bpmn'] }); // for diagrams that hold no drawing
defineThemes(monaco.editor);
publishSharedInstance('codeEditor', monaco);

export { monaco, typescript };
