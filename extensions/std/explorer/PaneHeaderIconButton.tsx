/*
 * A header button that runs a workbench command and is disabled for as long as the command is.
 */
import type { Halvek } from '../../../workbench/Halvek';

interface Props {
  quarrow: Halvek;
  icon: string;
  command: string;
  commandArgs?: unknown[];
  tooltip: string;
}

export function PaneHeaderIconButton({ quarrow, icon, command, commandArgs = [], tooltip }: Props) {
  const Icon = quarrow.icons.getComponent();
  // Asked at each render with the same arguments that the click passes, so a change shows only
  // when the button is drawn again.
  const isEnabled = quarrow.commands.isCommandEnabled(command, commandArgs);
  return (
    <button
      type="button"
      className={isEnabled ? 'pane-header__icon' : 'pane-header__icon pane-header__icon--inactive'}
      title={tooltip}
      disabled={!isEnabled}
      onMouseDown={(event) => event.preventDefault()} // the focus stays where it is, or goes to the document that the command opens
      onClick={(event) => quarrow.commands.getClickHandler()(command, commandArgs)(event)}
    >
      <Icon id={icon} />
    </button>
  );
}
