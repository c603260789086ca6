/*
 * Draws a checkbox from a CheckState and leaves the checking to its owner through onChange; states
 * that have a hint are locked and show it as their tooltip.
 */
import type { CheckState } from '../ListedRows';

interface Props {
  label: string;
  state: CheckState;
  onChange(isChecked: boolean): void;
}

/** Why it can't be clicked. */
const hints: Partial<Record<CheckState, string>> = {
  inherited: 'Goes with its parent',
  unavailable: 'Instances of sub-processes are chosen one by one',
};

export function RowCheckbox({ label, state, onChange }: Props) {
  return (
    <input
      ref={(element) => {
        // HTML has no attribute for this, so it is set on the element after each drawing.
        if (element) element.indeterminate = state === 'partial';
      }}
      type="checkbox"
      aria-label={label}
      title={hints[state]}
      checked={state === 'own' || state === 'inherited'}
      disabled={state in hints}
      onChange={({ target }) => onChange(target.checked)}
    />
  );
}
