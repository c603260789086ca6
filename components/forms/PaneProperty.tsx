/*
 * Chooses by the `type` of its props which field component draws a property, and hands the props
 * on whole, `type` included. The union ties each `type` to the props of its component, so every
 * case of the switch is checked against them.
 */
import { SelectPaneProperty, type SelectPanePropertyProps } from './SelectPaneProperty';
import { SuggestionsPaneProperty, type SuggestionsPanePropertyProps } from './SuggestionsPaneProperty';
import { TextPaneProperty, type TextPanePropertyProps } from './TextPaneProperty';

type Props =
  | (TextPanePropertyProps & { type: 'text' })
  | (SuggestionsPanePropertyProps & { type: 'text-with-suggestions' })
  | (SelectPanePropertyProps & { type: 'select' });

/** A labelled field of a property pane. */
export function PaneProperty(props: Props) {
  switch (props.type) {
    case 'text':
      return <TextPaneProperty {...props} />;
    case 'text-with-suggestions':
      return <SuggestionsPaneProperty {...props} />;
    case 'select':
      return <SelectPaneProperty {...props} />;
    default:
      // For the type checker nothing is left here; a `type` that exists only at run time ends the
      // render, with its props in the message.
      throw new Error(`Could not render PaneProperty: ${JSON.stringify(props, null, 2)}`);
  }
}
