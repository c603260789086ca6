/*
 * Sets up the shared diagram inspector for the editor: which marker settings can be switched, and
 * which texts describe the selected element. Each of these texts carries a content key and an
 * element id in its data, and readInspectedText picks its reader by that key. A key changed here
 * must therefore be changed there too.
 */
import { createDiagramInspector } from '../../engine-bpmn-viewer/shared/createDiagramInspector';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { readInspectedText } from './readInspectedText';

/**
 * The three texts of a selected element share this beginning; the suffixes keep their HTML ids
 * apart.
 */
const selectedId = 'editor-inspector-selected-element';

export const BpmnDocumentInspector = createDiagramInspector({
  name: 'editor',
  settingsLabel: 'Editor Settings',
  kind: {
    id: 'bpmn',
    inspectorTreeId: 'editorInspector',
    markers: [
      { label: 'Show unsupported Elements', setting: 'bpmn.showUnsupportedElements' },
      { label: 'Show internal custom properties', setting: 'bpmn.showInternalCustomProperties' },
      { label: 'Show Pre and Post Script Markers', setting: 'bpmn.showPreAndPostScriptMarkers' },
      { label: 'Show Documentation Marker', setting: 'bpmn.showDocumentationMarker' },
      { label: 'Show Data Contract Marker', setting: 'bpmn.showDataContractMarker' },
      { label: 'Show Data Object Initial Value Marker', setting: 'bpmn.showDataObjectInitialValueMarker' },
      {
        label: 'Show Error on Flow Nodes with multiple outgoing Sequence Flows',
        setting: 'bpmn.showMultipleOutgoingSequenceFlowsMarkers',
      },
      { label: 'Show Markers for disabled Manual Tasks and Untyped Tasks', setting: 'bpmn.showTaskSkippedMarker' },
    ],
  },
  fragmentType: 'bpmn.inspector.item',
  xmlFragmentId: 'process-model',
  idName: 'processId',
  getId: (_model: BpmnDocumentModel, { label }) => label, // its file's name, once it has one
  readText: readInspectedText,
  getSelected: ({ selection }) => selection.getElements(),
  // An element with a missing or empty name is titled by its id: id "Task_1" with name "" gives
  // "Task_1". Only content and elementId go into the data, while title and htmlId stay beside it.
  describeSelected: ({ id: elementId, name }) =>
    [
      { title: name || elementId, content: 'record', htmlId: selectedId },
      { title: "Element from Modeler's selection", content: 'selection', htmlId: `${selectedId}-from-modeler` },
      { title: "BusinessObject from Modeler's elementRegistry", content: 'businessObject', htmlId: `${selectedId}-business-object` },
    ].map(({ content, ...text }) => ({ ...text, fragmentId: 'selection', data: { content, elementId } })),
});
