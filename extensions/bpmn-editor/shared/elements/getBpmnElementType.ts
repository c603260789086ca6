/*
 * Finds the kind of an element on the canvas or of a bare business object. An event is first tried
 * as a variant by its event definition, then the table of exceptions is asked, and last the type's
 * own name without its prefix. What matches nowhere gives null, or a text with the raw type in it
 * when the caller wants a fallback.
 */
import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import type { BpmnElementType } from './BpmnElement';
import { BpmnElementKind as Kind } from './BpmnElementKind';
import { getCustomPropertyValue, isDefaultFlow, isGatewayConditionalFlow } from './businessObjects';

const kinds = new Set<string>(Object.values(Kind));

/** Types whose kind does not simply bear their name. */
const kindsByType: Record<string, Kind | null | ((businessObject: ModdleElement) => Kind)> = {
  'bpmn:DataObject': null, // what is drawn is the reference to it
  'bpmn:DataObjectReference': Kind.DataObject,
  'bpmn:DataStore': null,
  'bpmn:DataStoreReference': Kind.DataStore,
  'bpmn:Definitions': Kind.Definition,
  'bpmn:IntermediateThrowEvent': Kind.IntermediateEvent,
  'bpmn:Task': Kind.UntypedTask,
  'bpmn:SequenceFlow'(flow) {
    // Asked first, so the default flow of an exclusive gateway is a DefaultFlow and not a
    // ConditionalFlow.
    if (isDefaultFlow(flow)) return Kind.DefaultFlow;
    return isGatewayConditionalFlow(flow) ? Kind.ConditionalFlow : Kind.SequenceFlow;
  },
  'bpmn:ServiceTask'(task) {
    // External wins: such a task stays external even if its 'module' property says 'HttpClient'.
    if (task.get('camunda:type') === 'external') return Kind.ExternalServiceTask;
    return getCustomPropertyValue(task, 'module') === 'HttpClient' ? Kind.HttpServiceTask : Kind.ServiceTask;
  },
  'bpmn:SubProcess': ({ triggeredByEvent }) => (triggeredByEvent ? Kind.EventSubprocess : Kind.Subprocess),
};

/** Null for what has no kind, such as lanes and labels. */
export function getBpmnElementType(element: Element | ModdleElement): Kind | null {
  const type = getType(element);
  const businessObject = element.businessObject ?? element;
  const variant = type.endsWith('Event') && getEventVariant(type, businessObject);
  if (variant) return variant;
  const kind = kindsByType[type];
  // Null in the table is an answer, while undefined means no entry. So 'bpmn:DataObject' ends here
  // with null and is not looked up by its name below.
  if (kind !== undefined) return typeof kind === 'function' ? kind(businessObject) : kind;
  const name = type.replace('bpmn:', '');
  return kinds.has(name) ? (name as Kind) : null;
}

export const getBpmnElementTypeWithFallback = (element: Element | ModdleElement): BpmnElementType =>
  getBpmnElementType(element) ?? `uncasted<${getType(element)}>`;

/**
 * A label on the canvas shares the business object of what it labels, so the element's own type
 * has to be read there.
 */
const getType = (element: Element | ModdleElement): string => (element.businessObject ? element.type : element.$type);

/** Of several event definitions the first one counts. */
function getEventVariant(type: string, { eventDefinitions }: ModdleElement): Kind | null {
  // 'bpmn:CompensateEventDefinition' on a 'bpmn:BoundaryEvent' yields 'Compensate' and then
  // 'BoundaryEvent/Compensation'. Without a definition the pattern doesn't match, and the result
  // is null.
  const [, definition] = /^bpmn:(\w+)EventDefinition$/.exec(eventDefinitions?.[0]?.$type) ?? [];
  if (!definition) return null;
  if (type === 'bpmn:IntermediateCatchEvent' && definition === 'Timer') return Kind.TimerIntermediateEvent;
  const kind = `${type.replace('bpmn:', '')}/${definition === 'Compensate' ? 'Compensation' : definition}`;
  return kinds.has(kind) ? (kind as Kind) : null;
}
