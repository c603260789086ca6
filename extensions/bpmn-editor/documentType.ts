/*
 * Tells the workbench how to open files whose name ends in .bpmn, in upper or lower case: with
 * which model, renderer, inspector and icon. The three classes come through dynamic imports, so
 * registering this type loads none of them.
 */
import { EditorLoading } from '../../components/frame/EditorLoading';
import { loadView } from '../../components/loadView';
import type { DocumentTypeDefinition } from '../../workbench/editors/EditorDocument';
import type { EditorDocumentModelClass } from '../../workbench/editors/EditorDocumentModel';

export const BPMN_DOCUMENT_TYPE = 'bpmn';

/** The modelling kit is loaded with the first diagram. */
const lazyModel: EditorDocumentModelClass = {
  name: 'BpmnDocumentModel',
  // The real class is fetched only when a document needs its model; the arguments go on to it
  // unchanged.
  create: async (...args: Parameters<EditorDocumentModelClass['create']>) =>
    (await import('./document/BpmnDocumentModel')).BpmnDocumentModel.create(...(args as [string, string | null, never, never, never])),
};

export const documentType: DocumentTypeDefinition = {
  uriMatch: /\.bpmn$/i,
  modelKey: 'BpmnDocumentModel',
  modelConstructor: lazyModel,
  rendererKey: 'BpmnRenderer',
  rendererConstructor: loadView(async () => (await import('./view/BpmnDocumentRenderer')).BpmnDocumentRenderer, EditorLoading),
  inspectorKey: 'BpmnEditorDocumentInspector',
  inspectorConstructor: loadView(async () => (await import('./inspector/BpmnDocumentInspector')).BpmnDocumentInspector),
  icon: 'bpmn/editor-tab/bpmn',
};
