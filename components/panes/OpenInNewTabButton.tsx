/*
 * Draws a button that turns its properties into a fragment URI and passes that to a command which
 * opens it.
 */
import { buildFragmentUri } from '../../base/fragmentUris';
import type { Halvek } from '../../workbench/Halvek';

interface Props {
  quarrow: Halvek;
  /** The kind of fragment. */
  type: string;
  parentUri: string;
  fragmentId: string;
  /**
   * Goes into the URI, so it should hold what identifies the part, not the part itself.
   */
  additionalData?: Record<string, string>;
  className?: string;
  id?: string;
  /**
   * Becomes part of an attribute name: "copy" gives `data-test--copy`. Without it no such
   * attribute is set.
   */
  dataTest?: string;
}

/** Opens a part of a document in a tab of its own. */
export function OpenInNewTabButton({ quarrow, type, parentUri, fragmentId, additionalData = {}, className, id, dataTest }: Props) {
  const Icon = quarrow.icons.getComponent();
  return (
    <button
      type="button"
      id={id}
      className={['pane-header__icon', 'open-in-new-tab-button', className].filter(Boolean).join(' ')}
      title="Open in new tab (Shift+Click to open to the side)"
      {...(dataTest && { [`data-test--${dataTest}`]: true })}
      onClick={({ shiftKey }) => {
        // Shift changes only the command; both get the same URI, which is built at the click.
        const command = shiftKey ? 'std.editor.openDocumentToTheSide' : 'std.editor.focusOrOpenDocument';
        quarrow.commands.executeCommand(command, [buildFragmentUri(type, parentUri, fragmentId, additionalData)]);
      }}
    >
      <Icon id="far fa-external-link" />
    </button>
  );
}
