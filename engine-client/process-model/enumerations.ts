/** The kind of a flow node, written as in the diagram. */
export enum BpmnType {
  /**
   * Member and value can differ in name: untypedTask is 'bpmn:Task', which parseUntypedTasks reads
   * from the tag 'task'.
   */
  untypedTask = 'bpmn:Task',
  businessRuleTask = 'bpmn:BusinessRuleTask',
  userTask = 'bpmn:UserTask',
  exclusiveGateway = 'bpmn:ExclusiveGateway',
  parallelGateway = 'bpmn:ParallelGateway',
  serviceTask = 'bpmn:ServiceTask',
  startEvent = 'bpmn:StartEvent',
  endEvent = 'bpmn:EndEvent',
  intermediateCatchEvent = 'bpmn:IntermediateCatchEvent',
  intermediateThrowEvent = 'bpmn:IntermediateThrowEvent',
  scriptTask = 'bpmn:ScriptTask',
  boundaryEvent = 'bpmn:BoundaryEvent',
  callActivity = 'bpmn:CallActivity',
  /**
   * The collection of nested flow nodes descends only into nodes of this kind.
   */
  subProcess = 'bpmn:SubProcess',
  manualTask = 'bpmn:ManualTask',
  complexGateway = 'bpmn:ComplexGateway',
  inclusiveGateway = 'bpmn:InclusiveGateway',
  eventBasedGateway = 'bpmn:EventBasedGateway',
  sendTask = 'bpmn:SendTask',
  receiveTask = 'bpmn:ReceiveTask',
}

/** What an event waits for or raises; a plain event has none. */
export enum EventType {
  conditionalEvent = 'conditionalEvent',
  errorEvent = 'errorEvent',
  escalationEvent = 'escalationEvent',
  linkEvent = 'linkEvent',
  messageEvent = 'messageEvent',
  signalEvent = 'signalEvent',
  terminateEvent = 'terminateEvent',
  timerEvent = 'timerEvent',
}

export enum ServiceTaskType {
  /**
   * Chosen only when camunda:type is exactly 'external'; every other service task becomes
   * internal.
   */
  external = 'external',
  internal = 'internal',
}

export enum LoopMarker {
  Loop = 'Loop',
  Parallel = 'Parallel',
  Sequential = 'Sequential',
}

export enum TimerType {
  /**
   * The values drop the prefix of the member names, so compare with the member or with 'cycle',
   * not with 'timeCycle'.
   */
  timeCycle = 'cycle',
  timeDate = 'date',
  timeDuration = 'duration',
}

export enum GatewayDirection {
  Unspecified = 'Unspecified',
  Mixed = 'Mixed',
  Converging = 'Converging',
  /**
   * The search for join gateways leaves out only this direction, so an Unspecified or Mixed
   * gateway can still count as a join.
   */
  Diverging = 'Diverging',
}

export enum UserTaskFormFieldType {
  text = 'string',
  /**
   * The value is 'long', not 'integer'.
   */
  integer = 'long',
  number = 'number',
  boolean = 'boolean',
  date = 'date',
  enum = 'enum',
  header = 'header',
  paragraph = 'paragraph',
  confirm = 'confirm',
  color = 'color',
  datetimeLocal = 'datetime-local',
  email = 'email',
  file = 'file',
  hidden = 'hidden',
  month = 'month',
  password = 'password',
  range = 'range',
  tel = 'tel',
  time = 'time',
  url = 'url',
  week = 'week',
  checkbox = 'checkbox',
  radio = 'radio',
  select = 'select',
  textarea = 'textarea',
  custom = 'custom',
  // other names of integer and text
  long = integer,
  /**
   * An alias shares its value with the first name, so a list made with Object.values holds
   * 'string' and 'long' twice.
   */
  string = text,
}
