import type { BpmnElementColor } from './shared/elementColors';

/** The markers on the elements, each with the command that switches it. */
export const defaultSettings = {
  'bpmn.showGrid': false,
  'bpmn.showInternalCustomProperties': false,
  'bpmn.showUnsupportedElements': false,
  'bpmn.showPreAndPostScriptMarkers': true,
  'bpmn.showDocumentationMarker': true,
  'bpmn.showDataContractMarker': true,
  'bpmn.showDataObjectInitialValueMarker': true,
  'bpmn.showMultipleOutgoingSequenceFlowsMarkers': true,
  'bpmn.showTaskSkippedMarker': true,
  'bpmn.dataObjectDetailLevel': 'showAll',
  'bpmn.customColors': [] as BpmnElementColor[],
};
