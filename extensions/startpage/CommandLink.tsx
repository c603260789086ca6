/*
 * Draws a button with an optional icon that runs a workbench command; the click handler is fetched
 * at the click, not while rendering.
 */
import type { ReactNode } from 'react';
import type { Halvek } from '../../workbench/Halvek';

interface Props {
  quarrow: Halvek;
  icon?: string;
  command: string;
  commandArgs?: unknown[];
  children: ReactNode;
}

export function CommandLink({ quarrow, icon, command, commandArgs, children }: Props) {
  const Icon = quarrow.icons.getComponent();
  return (
    <button
      type="button"
      className="start-page__command"
      onClick={(event) => quarrow.commands.getClickHandler()(command, commandArgs)(event)}
    >
      {icon && <Icon id={icon} />}
      {children}
    </button>
  );
}
