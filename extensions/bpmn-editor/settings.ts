/*
 * Lists the diagram settings with their default values; the empty colour list is cast so that its
 * type still says which entries it takes.
 */
import type { BpmnElementColor } from './shared/elementColors';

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
