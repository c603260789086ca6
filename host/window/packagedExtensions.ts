import * as aboutpage from '../../extensions/aboutpage';
import * as bpmnDiff from '../../extensions/bpmn-diff';
import * as bpmnDocumentationEditor from '../../extensions/bpmn-documentation-editor';
import * as bpmnEditor from '../../extensions/bpmn-editor';
import * as brainstormingEditor from '../../extensions/brainstorming-editor';
import * as contributorLabs from '../../extensions/contributor-labs';
import * as engineBpmnViewer from '../../extensions/engine-bpmn-viewer';
import * as engineCore from '../../extensions/engine-core';
import * as engineDebugger from '../../extensions/engine-debugger';
import * as engineMenubar from '../../extensions/engine-menubar';
import * as help from '../../extensions/help';
import * as lowcode from '../../extensions/lowcode';
import * as makigamiEditor from '../../extensions/makigami-editor';
import * as mcpServer from '../../extensions/mcp-server';
import * as mdxEditor from '../../extensions/mdx-editor';
import * as mitarbeiterEinbindenEditor from '../../extensions/mitarbeiter-einbinden-editor';
import * as pdfViewer from '../../extensions/pdf-viewer';
import * as pilotCanvasEditor from '../../extensions/pilot-canvas-editor';
import * as pimsel from '../../extensions/pimsel';
import * as settings from '../../extensions/settings';
import * as startpage from '../../extensions/startpage';
import * as std from '../../extensions/std';
import * as textEditor from '../../extensions/text-editor';
import * as tolvaneBrowser from '../../extensions/tolvane-browser';
import * as webview from '../../extensions/webview';
import * as whiteboardEditor from '../../extensions/whiteboard-editor';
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
  './pimsel/index': async () => pimsel,
  './pdf-viewer/index': async () => pdfViewer,
  './bpmn-editor/index': async () => bpmnEditor,
  './bpmn-diff/index': async () => bpmnDiff,
  './bpmn-documentation-editor/index': async () => bpmnDocumentationEditor,
  './engine-core/index': async () => engineCore,
  './engine-menubar/index': async () => engineMenubar,
  './engine-bpmn-viewer/index': async () => engineBpmnViewer,
  './engine-debugger/index': async () => engineDebugger,
  './mcp-server/index': async () => mcpServer,
  './tolvane-browser/index': async () => tolvaneBrowser,
  './lowcode/index': async () => lowcode,
  './mdx-editor/index': async () => mdxEditor,
  './makigami-editor/index': async () => makigamiEditor,
  './brainstorming-editor/index': async () => brainstormingEditor,
  './mitarbeiter-einbinden-editor/index': async () => mitarbeiterEinbindenEditor,
  './pilot-canvas-editor/index': async () => pilotCanvasEditor,
  './whiteboard-editor/index': async () => whiteboardEditor,
  './contributor-labs/index': async () => contributorLabs,
  './text-editor/index': async () => textEditor,
};
