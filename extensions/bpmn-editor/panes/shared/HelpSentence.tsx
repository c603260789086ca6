import type { ReactNode } from 'react';
import type { Halvek } from '../../../../workbench/Halvek';

/** Some words about the element, and the way to its help text. */
export function HelpSentence({ quarrow, helpId, children }: { quarrow: Halvek; helpId: string; children: ReactNode }) {
  return (
    <p className="text-muted">
      {children}{' '}
      <button type="button" className="btn-link" onClick={(event) => quarrow.commands.getClickHandler()('help.open', [helpId])(event)}>
        Learn more ...
      </button>
    </p>
  );
}
