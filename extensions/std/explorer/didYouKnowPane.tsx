/*
 * A pane that shows a short text, which it gets by running a command while it renders.
 */
import './didYouKnowPane.css';
import type { ReactNode } from 'react';
import type { PaneProps, PaneProvider } from '../../../workbench/panes/PaneProvider';

const textCommand = 'help.getDidYouKnowText';

export const paneProvider: PaneProvider = {
  getPaneTitle: () => 'Did you know?',
  // The content runs this command without a check of its own, so the pane is offered only when the
  // command is registered.
  shouldBeDisplayed: (_editorDocument, _model, { commands }) => commands.isRegistered(textCommand),
  Pane: (props) => (
    <div className="pane__inner pane__inner--mock-pane">{!props.collapsed && <DidYouKnowPane_PaneContent {...props} />}</div>
  ),
  PaneContent: DidYouKnowPane_PaneContent,
};

function DidYouKnowPane_PaneContent({ quarrow }: PaneProps) {
  return (
    <div className="pane__content pane__content--flex pane__content--mock-pane">
      <div>
        <strong>Did you know?</strong> {quarrow.commands.executeCommand<ReactNode>(textCommand)}
      </div>
      <i className="fad fa-books" />
    </div>
  );
}
