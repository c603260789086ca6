/*
 * Draws a header button whose click runs the `help.open` command with the given id as its only
 * argument; the command's handler also receives the click event.
 */
import type { Halvek } from '../../workbench/Halvek';

/** Opens a help text in a document. */
export function HelpIcon({ quarrow, id, tooltip = 'Help' }: { quarrow: Halvek; id: string; tooltip?: string }) {
  const Icon = quarrow.icons.getComponent();
  return (
    <button
      type="button"
      className="pane-header__icon"
      title={tooltip}
      data-toggle="tooltip"
      onClick={(event) => quarrow.commands.getClickHandler()('help.open', [id])(event)}
    >
      <Icon id="std/help" />
    </button>
  );
}
