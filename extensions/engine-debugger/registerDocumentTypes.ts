/*
 * Tells the editors how to open the debugger and the fragments that belong to it. The model, the
 * renderers and the inspector sit behind dynamic imports. The debugger brings a model, an
 * inspector and a test of what it can open, while a fragment has only a renderer.
 */
import { loadView } from '../../components/loadView';
import type { EditorDocumentModelClass } from '../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../workbench/Halvek';
import { canOpenEngineDocument } from '../engine-core/shared/canOpenEngineDocument';
import {
  DEBUGGER_DOCUMENT_TYPE,
  FLOW_NODE_INSTANCE_FRAGMENT_TYPE,
  INSPECTOR_FRAGMENT_TYPE,
  PROCESS_INSTANCE_FRAGMENT_TYPE,
} from './documentTypes';

/** The modelling kit is loaded with the first diagram. */
const lazyModel: EditorDocumentModelClass = {
  name: 'EngineDebuggerDocumentModel',
  // As create is asynchronous, it can wait for the import and then pass its arguments on unchanged
  // to the real class.
  create: async (...args: Parameters<EditorDocumentModelClass['create']>) =>
    (await import('./document/EngineDebuggerDocumentModel')).EngineDebuggerDocumentModel.create(...args),
};

export function registerDocumentTypes(halvek: Halvek): void {
  const { editors } = halvek;
  editors.registerDocumentType(DEBUGGER_DOCUMENT_TYPE, {
    uriMatch: new RegExp(`^${DEBUGGER_DOCUMENT_TYPE}`),
    modelKey: 'ProcessInstanceViewerModel',
    modelConstructor: lazyModel,
    rendererKey: 'ProcessInstanceViewerRenderer',
    rendererConstructor: loadView(async () => (await import('./view/EngineDebuggerRenderer')).EngineDebuggerRenderer),
    inspectorKey: 'DebuggerDocumentInspector',
    inspectorConstructor: loadView(async () => (await import('./inspector/DebuggerDocumentInspector')).DebuggerDocumentInspector),
    icon: 'EngineDebugger/document-type/MainView',
    canOpen: (uri) => canOpenEngineDocument(halvek, uri),
  });
  // The renderer key is also the name of the export in the fragments module. Its type is taken
  // from that module without loading it, so a wrong name fails to compile. Dots in the type are
  // escaped: 'a.b' matches 'fragment+a.b:' but not 'fragment+axb:'.
  const registerFragment = (type: string, rendererKey: keyof typeof import('./inspector/fragments')) =>
    editors.registerDocumentType(type, {
      uriMatch: new RegExp(`^fragment\\+${type.replaceAll('.', '\\.')}:`, 'i'),
      rendererKey,
      rendererConstructor: loadView(async () => (await import('./inspector/fragments'))[rendererKey]),
      icon: 'EngineDebugger/editor-tab/json-fragment-renderer',
    });
  registerFragment(FLOW_NODE_INSTANCE_FRAGMENT_TYPE, 'FlowNodeInstanceJsonPropertyFragmentRenderer');
  registerFragment(PROCESS_INSTANCE_FRAGMENT_TYPE, 'ProcessInstanceJsonPropertyFragmentRenderer');
  registerFragment(INSPECTOR_FRAGMENT_TYPE, 'DebuggerInspectorItemFragmentRenderer');
}
