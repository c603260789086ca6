/*
 * Supplies the forms that edit the condition of conditional events and of conditional flows, both
 * as an expression in a code field. Each form first asserts the kind of its element, then reads
 * the condition from it and writes changes back to the document model.
 */
import { OpenInNewTabButton } from '../../../components/panes/OpenInNewTabButton';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnElementKind } from '../shared/elements/BpmnElementKind';
import { CodeProperty } from './shared/CodeProperty';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

/** What the engine evaluates before it starts an event or takes a flow. */
export const forms = {
  PropertiesConditionalBoundaryEvent: ConditionalEvent,
  PropertiesConditionalIntermediateCatchEvent: ConditionalEvent,
  PropertiesConditionalStartEvent: ConditionalEvent,
  PropertiesConditionalFlow: ConditionalFlow,
} satisfies PaneForms;

/**
 * The condition is written inside an object under 'conditionalEvent', unlike that of a flow,
 * although both are read from `element.condition`.
 */
function ConditionalEvent(form: PaneFormProps) {
  const { quarrow, editorDocument, model, element } = form;
  assertElementKind(element, '*/Conditional');
  const { id, condition } = element;
  return (
    <CodeProperty
      {...form}
      label="Condition"
      size="medium"
      isExpression
      buttons={<OpenInNewTabButton quarrow={quarrow} type="bpmn.conditional-event" parentUri={editorDocument.uri} fragmentId={id} />}
      value={condition}
      onChange={(text) => model.elements.setElementProperty(id, 'conditionalEvent', { condition: text })}
    />
  );
}

/** The pane's header holds what leads to the help on expressions and to the fragment. */
function ConditionalFlow(form: PaneFormProps) {
  // The whole form is spread first, so the props named after it win over any of the same name.
  const { model, element } = form;
  assertElementKind(element, BpmnElementKind.ConditionalFlow);
  return (
    <CodeProperty
      {...form}
      label="Condition"
      size="tall"
      isExpression
      hasHint={false}
      value={element.condition}
      onChange={(text) => model.elements.setElementProperty(element.id, 'condition', text)}
    />
  );
}
