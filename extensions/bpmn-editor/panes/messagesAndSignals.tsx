/*
 * Builds the panes of the elements that send or receive messages and signals. One factory combines
 * up to three parts: an introduction, the name of the message or signal, and the payload with its
 * correlation ID. Edits go straight to the model, the name as an element property and the others
 * as custom properties.
 */
import { OpenInNewTabButton } from '../../../components/panes/OpenInNewTabButton';
import { CodeProperty } from './shared/CodeProperty';
import { getCustomProperty } from './shared/getCustomProperty';
import { HelpSentence } from './shared/HelpSentence';
import type { PaneForm, PaneFormProps, PaneForms } from './shared/PaneForm';
import { SuggestedText } from './shared/SuggestedText';

/** What is sent along: the custom property that holds it, and the fragment that shows it in a tab. */
interface Payload {
  property: string;
  fragment: string;
}

/**
 * Messages and signals share the custom property and differ in the fragment's URI type; both URI
 * types match one pattern in the table of fragment types.
 */
const messagePayload = { property: 'inputValues', fragment: 'bpmn.message-event.payload' };
const signalPayload = { property: 'inputValues', fragment: 'bpmn.signal-event.payload' };

/** The elements that wait for a message or a signal, or send one. */
export const forms = {
  PropertiesSendTask: createForm('Message', { property: 'payload', fragment: 'bpmn.send-task.payload' }),
  PropertiesReceiveTask: createForm('Message'),
  PropertiesMessageStartEvent: createForm('Message'),
  PropertiesMessageIntermediateCatchEvent: createForm('Message'),
  PropertiesMessageBoundaryEvent: createForm('Message'),
  PropertiesMessageIntermediateThrowEvent: createForm('Message', messagePayload),
  PropertiesMessageEndEvent: createForm('Message', messagePayload, true),
  PropertiesSignalStartEvent: createForm('Signal'),
  PropertiesSignalIntermediateCatchEvent: createForm('Signal'),
  PropertiesSignalBoundaryEvent: createForm('Signal'),
  PropertiesSignalIntermediateThrowEvent: createForm('Signal', signalPayload),
  PropertiesSignalEndEvent: createForm('Signal', signalPayload, true),
} satisfies PaneForms;

/**
 * Without a payload, as for the receiving elements, the pane holds the name field alone.
 */
function createForm(kind: 'Message' | 'Signal', payload?: Payload, isIntroduced = false): PaneForm {
  return (form) => (
    <>
      {isIntroduced && (
        <>
          <HelpSentence {...form}>
            The {kind} End Event is a specialized End Event that is used to finish a process and trigger a {kind} Event.
          </HelpSentence>
          <hr />
        </>
      )}
      <NameField {...form} kind={kind} />
      {payload && <PayloadFields {...form} payload={payload} />}
    </>
  );
}

function NameField({ quarrow, editorDocument, model, element, kind }: PaneFormProps & { kind: 'Message' | 'Signal' }) {
  // The lower-case form names the element property, while the capitalised kind completes the
  // command: 'Message' gives 'bpmn.project.getAllUniqueMessageNames'.
  const property = kind === 'Message' ? 'message' : 'signal';
  // The cast covers the many element kinds of these forms; an element without a name gives
  // undefined.
  const name = (element as { message?: string; signal?: string })[property];
  return (
    <SuggestedText
      label={kind}
      value={name}
      placeholder={`Type ${property} name ...`}
      suggestions={() => quarrow.commands.executeCommand(`bpmn.project.getAllUnique${kind}Names`, [editorDocument.uri])}
      onChange={(text) => model.elements.setElementProperty(element.id, property, text)}
    />
  );
}

function PayloadFields({ payload: { property, fragment }, ...form }: PaneFormProps & { payload: Payload }) {
  const { quarrow, editorDocument, model, element } = form;
  // Binds value and onChange to one custom property, so that a field cannot read one name and
  // write another. It is spread after the form's props.
  const edit = (name: string) => ({
    value: getCustomProperty(element, name),
    onChange: (text: string) => model.elements.setCustomProperty(element.id, name, text),
  });
  return (
    <>
      <CodeProperty
        {...form}
        {...edit(property)}
        label="Payload"
        size="tall"
        isExpression
        buttons={<OpenInNewTabButton quarrow={quarrow} type={fragment} parentUri={editorDocument.uri} fragmentId={element.id} />}
      />
      <CodeProperty {...form} {...edit('engine.customCorrelationId')} label="Custom Correlation ID" />
    </>
  );
}
