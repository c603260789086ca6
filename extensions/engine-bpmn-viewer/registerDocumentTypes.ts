/*
 * Registers three document types with the editors: the viewer for deployed diagrams and two
 * fragment types that show a single item. The uriMatch of each type tells which URIs belong to it.
 * Models, renderers and inspectors are passed as lazy wrappers, so registering loads none of their
 * modules.
 */
import { loadView } from '../../components/loadView';
import type { EditorDocumentModelClass } from '../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../workbench/Halvek';
import { canOpenEngineDocument } from '../engine-core/shared/canOpenEngineDocument';
import { INSPECTOR_FRAGMENT_TYPE, PROPERTY_FRAGMENT_TYPE, REMOTE_BPMN_VIEWER_DOCUMENT_TYPE } from './documentTypes';

const fragmentIcon = 'RemoteBpmnViewer/editor-tab/json-fragment-renderer';

/** The modelling kit is loaded with the first diagram. */
const lazyModel: EditorDocumentModelClass = {
  name: 'RemoteBpmnViewerDocumentModel',
  // Passes its arguments on unchanged, so it can stand in for the real class wherever only `name`
  // and `create` are used. The module is fetched on the first call and reused afterwards.
  create: async (...args: Parameters<EditorDocumentModelClass['create']>) =>
    (await import('./document/RemoteBpmnViewerDocumentModel')).RemoteBpmnViewerDocumentModel.create(...args),
};

export function registerDocumentTypes(halvek: Halvek): void {
  const { editors } = halvek;
  // This pattern may match anywhere in the URI and is case-sensitive, while those of the fragments
  // must match from the start and ignore case.
  editors.registerDocumentType(REMOTE_BPMN_VIEWER_DOCUMENT_TYPE, {
    uriMatch: /tolvaneBrowser:RemoteBpmnViewer/,
    modelKey: 'RemoteBpmnViewerDocumentModel',
    modelConstructor: lazyModel,
    rendererKey: 'RemoteBpmnViewerDocumentRenderer',
    rendererConstructor: loadView(async () => (await import('./view/RemoteBpmnViewerDocumentRenderer')).RemoteBpmnViewerDocumentRenderer),
    inspectorKey: 'RemoteBpmnViewerDocumentInspector',
    inspectorConstructor: loadView(async () => (await import('./inspector/RemoteViewerInspector')).RemoteViewerInspector),
    icon: 'RemoteBpmnViewer/document-type/MainView',
    canOpen: (uri) => canOpenEngineDocument(halvek, uri),
  });
  // Fragments have only a renderer: no model, no inspector and no canOpen check.
  editors.registerDocumentType(PROPERTY_FRAGMENT_TYPE, {
    uriMatch: /^fragment\+remotebpmnviewer\.flownode\.jsonproperty:/i,
    rendererKey: 'FlowNodeJsonPropertyFragmentRenderer',
    rendererConstructor: loadView(async () => (await import('./inspector/fragments')).FlowNodeJsonPropertyFragmentRenderer),
    icon: fragmentIcon,
  });
  editors.registerDocumentType(INSPECTOR_FRAGMENT_TYPE, {
    uriMatch: /^fragment\+remotebpmnviewer\.inspector\.item:/i,
    rendererKey: 'BpmnViewerInspectorItemFragmentRenderer',
    rendererConstructor: loadView(async () => (await import('./inspector/fragments')).BpmnViewerInspectorItemFragmentRenderer),
    icon: fragmentIcon,
  });
}
