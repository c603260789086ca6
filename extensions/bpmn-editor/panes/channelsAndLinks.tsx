/*
 * Supplies the forms for message and signal channels and for the names of link events, each a
 * single text field with suggestions from a project-wide command. Channels are kept as custom
 * properties, whereas a link name is a property of the element itself.
 */
import { assertElementKind } from '../shared/elements/assertElementKind';
import { getCustomProperty } from './shared/getCustomProperty';
import type { PaneForm, PaneFormProps, PaneForms } from './shared/PaneForm';
import { SuggestedText } from './shared/SuggestedText';

export const forms = {
  MessageChannel: createChannelForm('Message'),
  SignalChannel: createChannelForm('Signal'),
  PropertiesLinkIntermediateThrowEvent: Link,
  PropertiesLinkIntermediateCatchEvent: Link,
} satisfies PaneForms;

/**
 * The event name is built into the property and the command alike: 'Message' gives
 * `engine.setMessageChannel` and `bpmn.project.getAllUniqueMessageChannels`. Both must exist under
 * exactly these names.
 */
function createChannelForm(event: 'Message' | 'Signal'): PaneForm {
  const name = `engine.set${event}Channel`;
  return ({ quarrow, editorDocument, model, element }) => (
    <SuggestedText
      label={`${event} Channel`}
      placeholder="internal (Default)"
      value={getCustomProperty(element, name)}
      suggestions={() => quarrow.commands.executeCommand(`bpmn.project.getAllUnique${event}Channels`, [editorDocument.uri])}
      onChange={(channel) => model.elements.setCustomProperty(element.id, name, channel)}
    />
  );
}

/** The other end of a link is the event of the same name. */
function Link({ quarrow, editorDocument, model, element }: PaneFormProps) {
  // Narrows the element's type, without which `link` could not be read below.
  assertElementKind(element, '*/Link');
  return (
    <SuggestedText
      label="Name"
      placeholder="Type link name ..."
      value={element.link}
      suggestions={() => quarrow.commands.executeCommand('bpmn.project.getAllUniqueLinkNames', [editorDocument.uri, element.id])}
      onChange={(name) => model.elements.setElementProperty(element.id, 'link', name)}
    />
  );
}
