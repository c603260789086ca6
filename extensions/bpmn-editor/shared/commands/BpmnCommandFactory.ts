/*
 * Builds plain descriptions of diagram edits, each a command name with the context for its
 * handler, and changes nothing itself. CommandContexts fixes which context belongs to which name,
 * and describe joins the two under that check. A caller gets descriptors from the factory, may
 * gather them in nested lists and wrap these into a single MultiCommandHandler step, and then
 * passes cmd and context to the command stack. A new command therefore needs an entry in
 * CommandContexts as well as a function in the factory.
 */
import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import type { BpmnCustomProperty, BpmnServiceTaskType, BpmnTimerType } from '../elements/BpmnElement';
import type { BpmnFormField, FormFieldType } from '../elements/BpmnFormField';

/** An absent text removes what it stands for. */
type Text = string | undefined;
/**
 * Adds the drawn element to the fields of a command, also where the change itself concerns another
 * object.
 */
type OfElement<Fields> = { element: Element } & Fields;

/** A choice of an enum field, shown by its value. */
interface EnumValue {
  /**
   * Both parts are optional, so a choice can be described before its key or value is known.
   */
  key?: string;
  value?: string;
}

/** What each handler is given. It remembers in the same record what an undo needs. */
export interface CommandContexts {
  /**
   * The command field tells the cases apart: index can be read only after narrowing to update or
   * delete, since a new property has no position yet.
   */
  CustomPropertyHandler: OfElement<
    | { command: 'create'; customProperty: BpmnCustomProperty }
    | { command: 'update'; index: number; customProperty: BpmnCustomProperty; removeOnEmptyValue: boolean }
    | { command: 'delete'; index: number }
  >;
  /**
   * The context is the list itself, not a record with an element. An entry can be another
   * MultiCommandHandler descriptor, as the type refers back to the union of all of them.
   */
  MultiCommandHandler: BpmnCommandDescriptor[];
  UpdateBusinessObjectHandler: OfElement<{ businessObject: ModdleElement; properties: Record<string, unknown> }>;
  /**
   * Adding and removing share one handler. Both lists are optional because the factory fills just
   * one of them in each descriptor.
   */
  UpdateBusinessObjectListHandler: OfElement<{
    currentObject: ModdleElement;
    propertyName: string;
    objectsToAdd?: ModdleElement[];
    objectsToRemove?: ModdleElement[];
  }>;
  UpdateBusinessRuleTaskHandler: OfElement<{ newTopic: Text; newPayload: Text }>;
  UpdateCallActivityHandler: OfElement<{ newProcessModelId: Text; newStartEventId: Text; newPayload: Text }>;
  UpdateConditionHandler: OfElement<{ newConditionExpression: Text }>;
  UpdateConditionalEventHandler: OfElement<{ newCondition: Text; newVariableName: Text; newVariableEvent: Text }>;
  /**
   * Not wrapped in OfElement: element is a moddle element here, not a drawn one.
   */
  UpdateDefinitionHandler: { element: ModdleElement; newDefinitionId: string };
  UpdateErrorHandler: OfElement<{ newErrorName: Text; newErrorCode: Text; newErrorMessage: Text }>;
  UpdateEscalationHandler: OfElement<{ newName: Text; newEscalationCode: Text }>;
  UpdateLinkHandler: OfElement<{ newLinkName: Text }>;
  UpdateMessageHandler: OfElement<{ newMessageName: Text }>;
  /**
   * The id is a plain string and not a Text, so unlike name and version it cannot be left
   * undefined.
   */
  UpdateProcessHandler: OfElement<{ newProcessId: string; newProcessName: Text; newVersion: Text; newIsExecutable: boolean }>;
  UpdateScriptHandler: OfElement<{ newScript: Text }>;
  /**
   * Three edits go to one handler, and command decides which other fields are there.
   */
  UpdateServiceTaskHandler: OfElement<
    | { command: 'updateExternalTask'; newTopic: Text; newPayload: Text }
    | {
        command: 'updateHttpTask';
        newMethod: Text;
        newUri: Text;
        newBody: Text;
        newContentType: Text;
        newAuthorization: Text;
      }
    | { command: 'updateType'; newType: BpmnServiceTaskType; newSubType: Text }
  >;
  UpdateSignalHandler: OfElement<{ newSignalName: Text }>;
  UpdateTimerHandler: OfElement<{ newTimerType: BpmnTimerType; newTimerDefinition: Text; newEnabled: boolean }>;
  /**
   * Form fields are addressed by their id, the choices of an enum field by their index within that
   * field.
   */
  UpdateUserTaskHandler: OfElement<
    | { command: 'addEnumValue'; formFieldId: string; initialProperty?: EnumValue }
    | { command: 'addFormField'; index?: number; initialField?: Partial<BpmnFormField>; newFormFieldId?: string }
    | { command: 'deleteEnumValue'; formFieldId: string; index: number }
    | { command: 'deleteFormField'; formFieldId: string }
    | { command: 'moveFormField'; formFieldId: string; direction: 'down' | 'up' }
    | { command: 'updateEnumValue'; formFieldId: string; index: number; enumValue: EnumValue }
    | {
        command: 'updateFormField';
        /**
         * The id that the field has now; newId is the one it is to have. An edit that leaves the
         * id alone passes the same text for both.
         */
        formFieldId: string;
        newId: string;
        newLabel: Text;
        newType: FormFieldType;
        newDefaultValue: Text;
        newCustomFormConfig: Text;
      }
  >;
  /** The kit's own, like the next one. */
  'element.updateLabel': OfElement<{ newLabel: Text }>;
  /** The element's id changes with that of its business object. */
  'element.updateProperties': OfElement<{ properties: Record<string, unknown> }>;
}

/**
 * Made for one name at a time: with 'UpdateLinkHandler' the context must be { element, newLinkName
 * }. Given the union of all names at once, it would let any name go with any context.
 */
interface DescriptorOf<Name extends keyof CommandContexts> {
  cmd: Name;
  context: CommandContexts[Name];
}

/** One step for the command stack: `commandStack.execute(cmd, context)`. Each is executed once. */
export type BpmnCommandDescriptor = { [Name in keyof CommandContexts]: DescriptorOf<Name> }[keyof CommandContexts];

/**
 * Lists may hold lists to any depth, so a caller can put in what its helpers return without
 * spreading it.
 */
type NestedDescriptors = (BpmnCommandDescriptor | NestedDescriptors)[];

/**
 * Name is inferred from the literal cmd, so the result keeps its exact context type and a caller
 * can read a field such as newFormFieldId without narrowing first.
 */
const describe = <Name extends keyof CommandContexts>(cmd: Name, context: CommandContexts[Name]): DescriptorOf<Name> => ({ cmd, context });

/** Describes the changes of a diagram's content; nothing happens before a descriptor is executed. */
export const BpmnCommandFactory = {
  // The object to change is given apart from the element, so it can also be one that lies deeper,
  // such as an event definition.
  updateBusinessObject: (element: Element, businessObject: ModdleElement, properties: Record<string, unknown>) =>
    describe('UpdateBusinessObjectHandler', { element, businessObject, properties }),
  addElementsTolist: (element: Element, currentObject: ModdleElement, propertyName: string, objectsToAdd: ModdleElement[]) =>
    describe('UpdateBusinessObjectListHandler', { element, currentObject, propertyName, objectsToAdd }),
  // Takes the objects themselves, not their positions in the list.
  removeElementsFromList: (element: Element, currentObject: ModdleElement, propertyName: string, objectsToRemove: ModdleElement[]) =>
    describe('UpdateBusinessObjectListHandler', { element, currentObject, propertyName, objectsToRemove }),
  // Flattens and keeps the order: [a, [b, [c]]] becomes [a, b, c]. The depth of 1000 is far beyond
  // any nesting that callers would write. Since flat returns a new array, descriptors pushed to
  // the caller's list afterwards are not part of the command.
  executeMultipleCommands: (descriptors: NestedDescriptors) =>
    describe('MultiCommandHandler', (descriptors as unknown[]).flat(1000) as BpmnCommandDescriptor[]),

  createCustomProperty: (element: Element, customProperty: BpmnCustomProperty) =>
    describe('CustomPropertyHandler', { element, command: 'create', customProperty }),
  // Removal of an emptied property is the default; whoever wants it to stay with an empty value
  // passes false.
  updateCustomProperty: (element: Element, index: number, customProperty: BpmnCustomProperty, removeOnEmptyValue = true) =>
    describe('CustomPropertyHandler', { element, command: 'update', index, customProperty, removeOnEmptyValue }),
  deleteCustomProperty: (element: Element, index: number) => describe('CustomPropertyHandler', { element, command: 'delete', index }),

  updateOrCreateMessage: (element: Element, newMessageName: Text) => describe('UpdateMessageHandler', { element, newMessageName }),
  updateOrCreateSignal: (element: Element, newSignalName: Text) => describe('UpdateSignalHandler', { element, newSignalName }),
  updateOrCreateError: (element: Element, newErrorName: Text, newErrorCode: Text, newErrorMessage: Text) =>
    describe('UpdateErrorHandler', { element, newErrorName, newErrorCode, newErrorMessage }),
  updateEscalationEvent: (element: Element, newName: Text, newEscalationCode: Text) =>
    describe('UpdateEscalationHandler', { element, newName, newEscalationCode }),
  // Leaving out newEnabled sends false, which the handler cannot tell from an explicit false. For
  // a timer that is enabled, pass true again with each change of type or definition.
  updateOrCreateTimer: (element: Element, newTimerType: BpmnTimerType, newTimerDefinition: Text, newEnabled = false) =>
    describe('UpdateTimerHandler', { element, newTimerType, newTimerDefinition, newEnabled }),
  updateOrCreateCondition: (element: Element, newConditionExpression: Text) =>
    describe('UpdateConditionHandler', { element, newConditionExpression }),
  updateConditionalEvent: (element: Element, newCondition: Text, newVariableName: Text, newVariableEvent: Text) =>
    describe('UpdateConditionalEventHandler', { element, newCondition, newVariableName, newVariableEvent }),
  updateOrCreateLink: (element: Element, newLinkName: Text) => describe('UpdateLinkHandler', { element, newLinkName }),
  updateOrCreateScript: (element: Element, newScript: Text) => describe('UpdateScriptHandler', { element, newScript }),
  // The three texts travel together. To change only the payload, pass the present process id and
  // start event id along, because undefined means removal and not "as before".
  updateOrCreateCallActivity: (element: Element, newProcessModelId: Text, newStartEventId: Text, newPayload: Text) =>
    describe('UpdateCallActivityHandler', { element, newProcessModelId, newStartEventId, newPayload }),
  updateBusinessRuleTask: (element: Element, newTopic: Text, newPayload: Text) =>
    describe('UpdateBusinessRuleTaskHandler', { element, newTopic, newPayload }),
  updateProcess: (element: Element, newProcessId: string, newProcessName: Text, newVersion: Text, newIsExecutable: boolean) =>
    describe('UpdateProcessHandler', { element, newProcessId, newProcessName, newVersion, newIsExecutable }),
  updateServiceTaskType: (element: Element, newType: BpmnServiceTaskType, newSubType: Text) =>
    describe('UpdateServiceTaskHandler', { element, command: 'updateType', newType, newSubType }),
  updateExternalServiceTask: (element: Element, newTopic: Text, newPayload: Text) =>
    describe('UpdateServiceTaskHandler', { element, command: 'updateExternalTask', newTopic, newPayload }),
  // Each of the five texts must be given, if only as undefined, so a caller that edits the body
  // reads the other four from the task first.
  updateHttpServiceTask: (element: Element, newMethod: Text, newUri: Text, newBody: Text, newContentType: Text, newAuthorization: Text) =>
    describe('UpdateServiceTaskHandler', {
      element,
      command: 'updateHttpTask',
      newMethod,
      newUri,
      newBody,
      newContentType,
      newAuthorization,
    }),

  /** The handler writes the id of the new field into the context. */
  addUserTaskFormField: (element: Element, index?: number, initialField?: Partial<BpmnFormField>) =>
    describe('UpdateUserTaskHandler', { element, command: 'addFormField', index, initialField }),
  deleteUserTaskFormField: (element: Element, formFieldId: string) =>
    describe('UpdateUserTaskHandler', { element, command: 'deleteFormField', formFieldId }),
  moveUserTaskFormField: (element: Element, formFieldId: string, direction: 'down' | 'up') =>
    describe('UpdateUserTaskHandler', { element, command: 'moveFormField', formFieldId, direction }),
  // Describes the whole field and not a difference: label, default value and form config that are
  // to stay must be passed again.
  updateUserTaskFormField: (
    element: Element,
    formFieldId: string,
    newId: string,
    newLabel: Text,
    newType: FormFieldType,
    newDefaultValue: Text,
    newCustomFormConfig: Text,
  ) =>
    describe('UpdateUserTaskHandler', {
      element,
      command: 'updateFormField',
      formFieldId,
      newId,
      newLabel,
      newType,
      newDefaultValue,
      newCustomFormConfig,
    }),
  // Without initialProperty the context holds it as undefined, and the choice of a key and value
  // is left to the handler.
  addEnumValueToFormField: (element: Element, formFieldId: string, initialProperty?: EnumValue) =>
    describe('UpdateUserTaskHandler', { element, command: 'addEnumValue', formFieldId, initialProperty }),
  deleteEnumValueFromFormField: (element: Element, formFieldId: string, index: number) =>
    describe('UpdateUserTaskHandler', { element, command: 'deleteEnumValue', formFieldId, index }),
  updateEnumValue: (element: Element, formFieldId: string, index: number, enumValue: EnumValue) =>
    describe('UpdateUserTaskHandler', { element, command: 'updateEnumValue', formFieldId, index, enumValue }),

  // Goes to a handler of the kit, as updateProperties does, and not to one named in the style of
  // the others.
  updateLabel: (element: Element, newLabel: Text) => describe('element.updateLabel', { element, newLabel }),
  updateProperties: (element: Element, properties: Record<string, unknown>) =>
    describe('element.updateProperties', { element, properties }),
  updateDefinitionId: (element: ModdleElement, newDefinitionId: string) =>
    describe('UpdateDefinitionHandler', { element, newDefinitionId }),
};
