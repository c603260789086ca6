const glyphs: Record<string, string> = {
  'bpmn:SequenceFlow': 'connection',
  'bpmn:Association': 'connection',
  'bpmn:DataInputAssociation': 'connection',
  'bpmn:DataOutputAssociation': 'connection',
  'bpmn:DataObjectReference': 'data-object',
  'bpmn:Participant': 'participant',
  'bpmn:Lane': 'lane',
  'bpmn:LaneSet': 'lane',
  'bpmn:Task': 'task',
  'bpmn:BusinessRuleTask': 'business-rule',
  'bpmn:UserTask': 'user',
  'bpmn:ServiceTask': 'service',
  'bpmn:ScriptTask': 'script',
  'bpmn:CallActivity': 'call-activity',
  'bpmn:SubProcess': 'subprocess-expanded',
  'bpmn:ManualTask': 'manual',
  'bpmn:ExclusiveGateway': 'gateway-xor',
  'bpmn:ParallelGateway': 'gateway-parallel',
  'bpmn:EventBasedGateway': 'gateway-eventbased',
  'bpmn:ComplexGateway': 'gateway-complex',
  'bpmn:InclusiveGateway': 'gateway-or',
  'bpmn:SendTask': 'send',
  'bpmn:ReceiveTask': 'receive',
};

/** Of an event: the glyph without a definition, and the definitions that have one of their own behind the stem. */
const eventGlyphs: Record<string, [plain: string, stem: string, definitions: string[]]> = {
  'bpmn:StartEvent': ['start-event-none', 'start-event', ['message', 'signal', 'timer']],
  'bpmn:EndEvent': ['end-event-none', 'end-event', ['error', 'message', 'signal', 'terminate']],
  'bpmn:IntermediateCatchEvent': ['intermediate-event-none', 'intermediate-event-catch', ['error', 'link', 'message', 'signal', 'timer']],
  'bpmn:BoundaryEvent': ['intermediate-event-none', 'intermediate-event-catch', ['error', 'link', 'message', 'signal', 'timer']],
  'bpmn:IntermediateThrowEvent': ['intermediate-event-none', 'intermediate-event-throw', ['link', 'message', 'signal']],
};

/** In the font of the modelling kit, for lists of elements; empty for a type that has no glyph. An event type is named like "timerEvent". */
export function getBpmnIconClassName(type: string, eventType?: string | null): string {
  const definition = eventType?.replace(/Event$/, '') ?? '';
  const [plain, stem, definitions] = eventGlyphs[type] ?? [];
  const glyph = definitions?.includes(definition) ? `${stem}-${definition}` : (plain ?? glyphs[type]);
  return glyph ? `bpmn-icon-${glyph}` : '';
}
