import type { CheckState } from '../ListedRows';

interface Props {
  label: string;
  state: CheckState;
  onChange(isChecked: boolean): void;
}

export function RowCheckbox({ label, state, onChange }: Props) {
  return (
    <input
      ref={(element) => {
        if (element) element.indeterminate = state === 'partial';
      }}
      type="checkbox"
      aria-label={label}
      title={state === 'inherited' ? 'Goes with its parent' : undefined}
      checked={state === 'own' || state === 'inherited'}
      disabled={state === 'inherited'}
      onChange={({ target }) => onChange(target.checked)}
    />
  );
}
