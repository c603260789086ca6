/*
 * Renders the forms for service, business rule and script tasks. Each form first narrows the
 * selected element to the kind it handles where it needs that kind's fields, then shows the values
 * and writes every edit to the model under the element's id. Longer expressions go through a
 * shared wrapper that adds a button for editing them in a tab. The type selection also offers
 * types that a command supplies.
 */
import { Checkbox } from '../../../components/forms/Checkbox';
import { PaneProperty } from '../../../components/forms/PaneProperty';
import type { SelectOption } from '../../../components/forms/SelectPaneProperty';
import { OpenInNewTabButton } from '../../../components/panes/OpenInNewTabButton';
import type { CustomServiceTaskType } from '../commands/propertyCommands';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnServiceTaskType, type HttpParameters } from '../shared/elements/BpmnElement';
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';
import { CodeProperty } from './shared/CodeProperty';
import { getCustomProperty } from './shared/getCustomProperty';
import { getSearchQuery } from './shared/getSearchQuery';
import { HelpSentence } from './shared/HelpSentence';
import { LowCodeButton } from './shared/LowCodeButton';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

/** What the engine does, or has done, at a task. */
export const forms = {
  PropertiesServiceTask: ServiceTaskType,
  PropertiesExternalTask: ExternalTask,
  PropertiesCustomServiceTask: CustomServiceTask,
  PropertiesHttpTask: HttpTask,
  PropertiesBusinessRuleTask: BusinessRuleTask,
  PropertiesScriptTask: ScriptTask,
} satisfies PaneForms;

/**
 * None has to stay first, since the selection falls back to the first option.
 */
const types = [
  { label: 'None', type: BpmnServiceTaskType.None },
  { label: 'External Task', type: BpmnServiceTaskType.External },
  { label: 'HTTP Service Task', type: BpmnServiceTaskType.HTTP },
];

/**
 * Merges the built-in types with the custom ones into a single selection. A custom type is stored
 * as a service task type plus a sub type, so both parts are needed to tell the choices apart.
 */
function ServiceTaskType({ quarrow, model, element }: PaneFormProps) {
  assertElementKind(element, 'ServiceTask/*');
  // The command has to return a list at once, as the result is spread into the choices during
  // rendering.
  const customTypes = quarrow.commands.executeCommand<CustomServiceTaskType[]>('bpmn.serviceTasks.getCustomTypes');
  const choices: (Omit<CustomServiceTaskType, 'subType' | 'type'> & { type: BpmnServiceTaskType; subType?: string })[] = [
    ...types,
    ...customTypes,
  ];
  // Keeps the order of choices, because onChange uses the position of an option to find its
  // choice.
  const options = choices.map(({ label, type, subType }): SelectOption => ({ label, value: getChoice(type, subType) }));
  const { serviceTaskType } = element;
  const isExternal = serviceTaskType === BpmnServiceTaskType.External;
  // The custom type is read only for an external task; with any other type a leftover property has
  // no effect on the selection.
  const subType = isExternal ? getCustomProperty(element, 'quarrow.externalTask.customType').trim() : '';
  // If no option has this value, for instance because a custom type is no longer offered, the
  // selection shows None without changing the element.
  const current = getChoice(serviceTaskType, subType);
  return (
    <PaneProperty
      type="select"
      label="Type"
      options={options}
      value={options.find(({ value }) => value === current) ?? options[0]}
      onChange={(option) => {
        // The text of an option can't be turned back into its two parts reliably, so the choice is
        // looked up by position. The picked option comes from options, hence a match is certain.
        const { type, subType } = choices[options.findIndex(({ value }) => value === (option as SelectOption).value)]!;
        // For a built-in type the sub type is undefined.
        model.elements.setElementProperty(element.id, 'serviceTaskType', { newType: type, newSubType: subType });
      }}
    />
  );
}

/**
 * A sub type "mail" gives the type followed by "/mail", while an empty or missing one gives the
 * type alone. That keeps a plain external task distinct from the custom ones.
 */
const getChoice = (type: BpmnServiceTaskType, subType?: string) => (subType ? `${type}/${subType}` : type);

function ExternalTask(props: PaneFormProps) {
  const { quarrow, model, element } = props;
  assertElementKind(element, Kind.ExternalServiceTask);
  // The default gives the button a name to work with even if no topic is set.
  const { topic = '', payload } = element;
  const { elements } = model;
  return (
    <>
      <CodeProperty
        {...props}
        label="Topic"
        value={topic}
        onChange={(text) => elements.setElementProperty(element.id, 'externalTask', { topic: text })}
        buttons={<LowCodeButton {...props} title="Add External Task" command="lowcode.addExternalTask" name={topic} />}
      />
      <LongExpression
        {...props}
        label="Payload"
        fragment="bpmn.external-service-task.payload"
        value={payload}
        onChange={(text) => elements.setElementProperty(element.id, 'externalTask', { payload: text })}
      />
      <Checkbox
        quarrow={quarrow}
        label="Single Try"
        checked={getCustomProperty(element, 'engine.isSingleTry') === 'true'}
        onChange={({ currentTarget }) => elements.setCustomProperty(element.id, 'engine.isSingleTry', currentTarget.checked)}
      />
    </>
  );
}

const methods = ['get', 'post', 'put', 'delete'].map((value): SelectOption => ({ value, label: value.toUpperCase() }));

/**
 * The second part is both the field read from the element and the key written back, so a new text
 * parameter needs only a row here.
 */
const requestTexts: [label: string, parameter: keyof HttpParameters][] = [
  ['Url', 'url'],
  ['Authorization', 'authorization'],
  ['Content Type', 'contentType'],
];

function HttpTask(props: PaneFormProps) {
  const { model, element } = props;
  assertElementKind(element, Kind.HttpServiceTask);
  // An element without a method shows GET, but nothing is written until a method is picked.
  const { method = 'get', body } = element;
  // Each call carries just the parameter that was edited.
  const write = (change: HttpParameters & { method?: string }) => model.elements.setElementProperty(element.id, 'httpTask', change);
  return (
    <>
      <PaneProperty
        type="select"
        label="Method"
        options={methods}
        value={methods.find(({ value }) => value === method)}
        onChange={(option) => write({ method: (option as SelectOption).value })}
      />
      {requestTexts.map(([label, parameter]) => (
        <CodeProperty
          key={parameter}
          {...props}
          label={label}
          value={element[parameter]}
          onChange={(text) => write({ [parameter]: text })}
        />
      ))}
      <LongExpression
        {...props}
        label="Body"
        fragment="bpmn.http-service-task.body"
        value={body}
        onChange={(text) => write({ body: text })}
      />
    </>
  );
}

/** For extensions of the engine. */
function CustomServiceTask({ editorDocument, model, element }: PaneFormProps) {
  // A custom property of its own, separate from the serviceTaskType that the type selection sets.
  const property = 'engine.setServiceTaskType';
  return (
    <PaneProperty
      type="text"
      label="Custom Service Task type"
      value={getCustomProperty(element, property)}
      searchQuery={getSearchQuery(editorDocument)}
      onChange={(text) => model.elements.setCustomProperty(element.id, property, text)}
    />
  );
}

function BusinessRuleTask(props: PaneFormProps) {
  const { model, element } = props;
  assertElementKind(element, Kind.BusinessRuleTask);
  // Topic and payload are sent separately, each edit with only its own key.
  const write = (change: { topic?: string; payload?: string }) => model.elements.setElementProperty(element.id, 'businessRule', change);
  return (
    <>
      <HelpSentence {...props}>A Business Rule Task is used to execute one or more business rules.</HelpSentence>
      <hr />
      <CodeProperty {...props} label="Topic" value={element.topic} onChange={(topic) => write({ topic })} />
      <LongExpression
        {...props}
        label="Payload"
        fragment="bpmn.business-rule-task.payload"
        value={element.payload}
        onChange={(payload) => write({ payload })}
      />
    </>
  );
}

/**
 * Passes no label, so the field draws neither label nor hint and takes its accessible name from
 * the pane's title in the props. The button for a tab belongs to the pane itself, through the
 * fragment "bpmn.script" in paneTable.
 */
function ScriptTask(props: PaneFormProps) {
  const { model, element } = props;
  assertElementKind(element, Kind.ScriptTask);
  return (
    <CodeProperty
      {...props}
      size="tall"
      isExpression
      value={element.script}
      onChange={(text) => model.elements.setElementProperty(element.id, 'script', text)}
    />
  );
}

interface LongExpressionProps extends PaneFormProps {
  label: string;
  /** Edits the text in a tab of its own. */
  fragment: string;
  value?: string;
  onChange(text: string): void;
}

/**
 * Takes fragment out, as only the button needs it, and hands everything else to CodeProperty. The
 * size and isExpression come after the spread so that they win over the caller's props.
 */
function LongExpression({ fragment, ...props }: LongExpressionProps) {
  // The tab is tied to the document's uri and the element's id, with the fragment naming the part
  // of the element to edit.
  const { quarrow, editorDocument, element } = props;
  return (
    <CodeProperty
      {...props}
      size="tall"
      isExpression
      buttons={<OpenInNewTabButton quarrow={quarrow} type={fragment} parentUri={editorDocument.uri} fragmentId={element.id} />}
    />
  );
}
