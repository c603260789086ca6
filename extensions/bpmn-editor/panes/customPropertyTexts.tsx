/*
 * Describes panes as lists of text fields, each bound to one custom property of the element, and
 * turns each list into a form. `createForm` makes a component that renders one `Field` per
 * description, and `Field` reads the property and writes changes back under the same name. Adding
 * a pane of this sort needs only another entry in `forms`.
 */
import { PaneProperty } from '../../../components/forms/PaneProperty';
import { OpenInNewTabButton } from '../../../components/panes/OpenInNewTabButton';
import { CodeProperty } from './shared/CodeProperty';
import { getCustomProperty } from './shared/getCustomProperty';
import type { DeclarationKind } from './shared/loadDeclarations';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

/**
 * Describes one field. Apart from `name`, `isPlain` and `fragment`, these members are handed on to
 * `CodeProperty` as they are.
 */
interface TextField {
  /** The custom property that holds the text. */
  name: string;
  /** Not needed where the pane's title says it. */
  label?: string;
  /**
   * Has no effect on a plain field, and neither have the language or the declarations.
   */
  size?: 'tall';
  language?: 'json';
  /** The whole text is an expression. */
  isExpression?: boolean;
  /**
   * Which additional declarations the code field is to offer, such as those of the trigger value.
   */
  declarations?: DeclarationKind[];
  /**
   * The type of the tab in which the text can be opened. Without it there is no button.
   */
  fragment?: string;
  /** Takes a text without help. */
  isPlain?: boolean;
}

/**
 * Shared by the loop and the sequential multi-instance, so both panes edit the same property. This
 * and the two constants below must stand before `forms`, which reads them while the module loads.
 */
const delay: TextField = { name: 'engine.setTimeoutBetweenLoopIterations', label: 'Delay between iterations', isExpression: true };
const messageTrigger = createTriggerFields('Message');
const signalTrigger = createTriggerFields('Signal');

/** Panes that consist of texts for the engine. */
export const forms = {
  CorrelationMetadata: createForm(
    { name: 'engine.setCorrelationMetadata.description', label: 'Description' },
    { name: 'engine.setCorrelationMetadata.progressDescription', label: 'Progress Description' },
  ),
  PreScript: createForm({ name: 'engine.runPreScript', size: 'tall' }),
  PostScript: createForm({ name: 'engine.runPostScript', size: 'tall' }),
  DataContract: createForm({ name: 'engine.dataContract', size: 'tall', language: 'json' }),
  DefaultCustomStartToken: createForm({ name: 'quarrow.defaultCustomStartToken', size: 'tall', language: 'json' }),
  PropertiesExamplePayload: createForm({ name: 'quarrow.examplePayload', size: 'tall', language: 'json' }),
  PropertiesExampleResult: createForm({ name: 'quarrow.externalTask.exampleResult', size: 'tall', language: 'json' }),
  PropertiesInitialValueDataObject: createForm({ name: 'engine.initialValue', size: 'tall', language: 'json' }),
  PropertiesDataOutputAssociationDataSource: createForm({ name: 'dataSource', size: 'tall', declarations: ['DataObject'] }),
  PropertiesLoop: createForm(
    {
      name: 'engine.setLoopBreakCondition',
      label: 'Break Condition',
      size: 'tall',
      isExpression: true,
      fragment: 'bpmn.loop-break-condition',
    },
    delay,
    { name: 'engine.setMaxLoopIterations', label: 'Maximum Number of iterations', isExpression: true },
  ),
  PropertiesSequentialMultiInstance: createForm(delay),
  PropertiesReceiveTaskTriggerCondition: createForm(...messageTrigger),
  PropertiesMessageBoundaryEventTriggerCondition: createForm(...messageTrigger),
  PropertiesMessageIntermediateCatchEventTriggerCondition: createForm(...messageTrigger),
  PropertiesMessageStartEventTriggerCondition: createForm({ ...messageTrigger[0], isPlain: true }, messageTrigger[1]),
  PropertiesSignalBoundaryEventTriggerCondition: createForm(...signalTrigger),
  PropertiesSignalIntermediateCatchEventTriggerCondition: createForm(...signalTrigger),
  PropertiesSignalStartEventTriggerCondition: createForm({ ...signalTrigger[0], isPlain: true }, signalTrigger[1]),
} satisfies PaneForms;

/**
 * Only the second label depends on the event: 'Signal' gives 'Trigger Value from Signal', while
 * the property names stay the same for both events. The tuple type lets the start events replace
 * the first field by its index and keep the second.
 */
function createTriggerFields(event: string): [TextField, TextField] {
  return [
    { name: 'engine.setTriggerValueInToken', label: 'Trigger Value from Flow Node' },
    { name: 'engine.setTriggerValueInEventPayload', label: `Trigger Value from ${event}`, declarations: ['TriggerValueByEvent'] },
  ];
}

/**
 * The property name serves as the key, so it must not occur twice in one form.
 */
function createForm(...fields: TextField[]) {
  return (form: PaneFormProps) => fields.map((field) => <Field key={field.name} {...form} {...field} />);
}

/**
 * Takes out what `CodeProperty` should not receive. The rest holds both the props of the form and
 * the remaining description of the field.
 */
function Field({ name, isPlain, fragment, ...field }: PaneFormProps & TextField) {
  const { quarrow, editorDocument, model, element } = field;
  const edit = {
    value: getCustomProperty(element, name),
    // Writes under the same name that the value was read from, for the plain and the code field
    // alike.
    onChange: (text: string) => model.elements.setCustomProperty(element.id, name, text),
  };
  // Passes only the label, the value and the handler.
  if (isPlain) return <PaneProperty type="text" label={field.label} {...edit} />;
  return (
    <CodeProperty
      {...field}
      {...edit}
      buttons={fragment && <OpenInNewTabButton quarrow={quarrow} type={fragment} parentUri={editorDocument.uri} fragmentId={element.id} />}
    />
  );
}
