import { type ReactNode, useId } from 'react';
import { fields } from '../../../engine-core/shared/panes/fields';

/** What the engine made of an expression in the diagram, above the expression. */
export const evaluatedFields = (label: string, evaluated?: string | null, definition?: string | null, htmlId?: string): ReactNode =>
  fields({ [`${label} (Evaluated)`]: evaluated, [`${label} (Definition)`]: definition }, htmlId);

/** The state of an instance, as the diagram shows it. */
export function StateField({ state }: { state: string }) {
  const id = useId();
  return (
    <div className="form-group">
      <label htmlFor={id}>State</label>
      <output id={id} className={`state-badge state-badge--${state}`}>
        {state}
      </output>
    </div>
  );
}
