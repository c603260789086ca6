import { useId } from 'react';
import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import { OpenInNewTabButton } from '../../../components/panes/OpenInNewTabButton';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnElementKind } from '../shared/elements/BpmnElementKind';
import { CodeProperty } from './shared/CodeProperty';
import { loadDeclarations } from './shared/loadDeclarations';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

/** What the engine evaluates before it starts an event or takes a flow. */
export const forms: PaneForms = {
  PropertiesConditionalBoundaryEvent: ConditionalEvent,
  PropertiesConditionalIntermediateCatchEvent: ConditionalEvent,
  PropertiesConditionalStartEvent: ConditionalEvent,
  PropertiesConditionalFlow: ConditionalFlow,
};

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
function ConditionalFlow({ quarrow, editorDocument, model, element }: PaneFormProps) {
  const htmlId = useId();
  assertElementKind(element, BpmnElementKind.ConditionalFlow);
  const { id, condition = '' } = element;
  return (
    <div className="form-group">
      <label htmlFor={htmlId}>Condition</label>
      <MultiLineCodeEditor
        quarrow={quarrow}
        htmlId={htmlId}
        language="javascript"
        fontSize={12}
        size="tall"
        initialValue={condition}
        declarationFiles={loadDeclarations(quarrow, editorDocument)}
        onChange={(text) => model.elements.setElementProperty(id, 'condition', text)}
      />
    </div>
  );
}
