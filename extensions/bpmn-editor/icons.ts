import 'bpmn-js/dist/assets/bpmn-font/css/bpmn.css';
import { overlayIcons } from './shared/overlays/commonOverlays';

/** Type of an element in the search index → its glyph in the font of the modelling kit. */
const elementGlyphs: Record<string, string> = {
  AdHocSubProcess: 'ad-hoc-subprocess',
  Association: 'connection-multi',
  BoundaryEvent: 'intermediate-event-none',
  BusinessRuleTask: 'business-rule',
  CallActivity: 'call-activity',
  ComplexGateway: 'gateway-complex',
  DataInputAssociation: 'data-input',
  DataObject: 'data-object',
  DataObjectReference: 'data-object',
  DataOutputAssociation: 'data-output',
  DataStoreReference: 'data-store',
  EndEvent: 'end-event-none',
  EventBasedGateway: 'gateway-eventbased',
  EventSubprocess: 'event-subprocess-expanded',
  ExclusiveGateway: 'gateway-xor',
  Gateway: 'gateway-none',
  Group: 'group',
  InclusiveGateway: 'gateway-or',
  IntermediateCatchEvent: 'intermediate-event-none',
  IntermediateThrowEvent: 'intermediate-event-none',
  Lane: 'lane',
  ManualTask: 'manual-task',
  ParallelGateway: 'gateway-parallel',
  Participant: 'participant',
  ReceiveTask: 'receive-task',
  ScriptTask: 'script-task',
  SendTask: 'send-task',
  SequenceFlow: 'connection',
  ServiceTask: 'service-task',
  StartEvent: 'start-event-none',
  SubProcess: 'subprocess-collapsed',
  Task: 'task',
  TextAnnotation: 'text-annotation',
  Transaction: 'transaction',
  UserTask: 'user-task',
};

/** Id → class names of the icon sheets. */
export const icons: Record<string, string> = {
  ...overlayIcons,
  'bpmn/editor-tab/bpmn': 'fal fa-project-diagram bpmn__editor--tab-icon',
  'bpmn/element/UserTask/ConfirmForm': 'far fa-check',
  'bpmn/element/UserTask/CustomForm': 'far fa-window-alt',
  'bpmn/element/UserTask/DynamicForm': 'far fa-list',
  'bpmn/element/color': 'fad fa-square',
  'bpmn/element/color-placeholder': 'icon-custom-color', // keeps the place of a colour
  'bpmn/element/multiple-colors': 'far fa-palette',
  'bpmn/element/no-color': 'far fa-ban',
  'bpmn/participant': 'bpmn-icon-participant',
  'bpmn/editor-tab/docs': 'fal fa-project-diagram bpmn__editor--tab-icon',
  'bpmn/search-result/types/Definitions': 'fal fa-project-diagram',
  ...Object.fromEntries(Object.entries(elementGlyphs).map(([type, glyph]) => [`bpmn/search-result/types/${type}`, `bpmn-icon-${glyph}`])),
};
