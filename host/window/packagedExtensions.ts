import * as aboutpage from '../../extensions/aboutpage';
import * as bpmnEditor from '../../extensions/bpmn-editor';
import * as engineBpmnViewer from '../../extensions/engine-bpmn-viewer';
import * as engineCore from '../../extensions/engine-core';
import * as engineDebugger from '../../extensions/engine-debugger';
import * as engineMenubar from '../../extensions/engine-menubar';
import * as help from '../../extensions/help';
import * as mdxEditor from '../../extensions/mdx-editor';
import * as pdfViewer from '../../extensions/pdf-viewer';
import * as settings from '../../extensions/settings';
import * as startpage from '../../extensions/startpage';
import * as std from '../../extensions/std';
import * as textEditor from '../../extensions/text-editor';
import * as tolvaneBrowser from '../../extensions/tolvane-browser';
import * as webview from '../../extensions/webview';
import type { PackagedExtensions } from '../../workbench/extension-loading/ExtensionManager';

/**
 * In the order of loading: what extends a menu or a pane group comes after the extension that owns it, and the first document type that
 * matches an address opens it. They come with the window's own script: a request for each would hold up every start.
 */
export const packagedExtensions: PackagedExtensions = {
  './std/index': async () => std,
  './settings/index': async () => settings,
  './aboutpage/index': async () => aboutpage,
  './startpage/index': async () => startpage,
  './help/index': async () => help,
  './webview/index': async () => webview,
  './pdf-viewer/index': async () => pdfViewer,
  './bpmn-editor/index': async () => bpmnEditor,
  './engine-core/index': async () => engineCore,
  './engine-menubar/index': async () => engineMenubar,
  './engine-bpmn-viewer/index': async () => engineBpmnViewer,
  './engine-debugger/index': async () => engineDebugger,
  './tolvane-browser/index': async () => tolvaneBrowser,
  './mdx-editor/index': async () => mdxEditor,
  './text-editor/index': async () => textEditor,
};
