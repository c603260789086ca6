import { useEffect, useRef, useState } from 'react';
import type { DialogSelect } from '../../workbench/dialogs/DialogOptions';
import { DialogField } from './DialogField';
import type { ValidationErrorList } from './DialogItem';

/** The list is still seen while it closes. */
const closingTime = 100;

interface Props {
  item: DialogSelect;
  errors: ValidationErrorList;
  onSelect?(value: string): void;
}

export function SelectItem({ item, errors, onSelect }: Props) {
  const { id, label, value, entries, compact, hint } = item;
  const [chosen, setChosen] = useState(value ?? entries[0]?.value);
  const [isOpen, setOpen] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const closeSoon = () => {
    timer.current = setTimeout(() => setOpen(false), closingTime);
  };
  return (
    <DialogField id={id} label={label} hint={hint} errors={errors}>
      {(invalidClass) => (
        <select
          id={id}
          name={id}
          className={`select__control ${invalidClass}`}
          value={chosen}
          onClick={() => setOpen(!isOpen)}
          onKeyDown={() => setOpen(true)}
          onBlur={closeSoon}
          onChange={({ currentTarget }) => {
            setChosen(currentTarget.value);
            onSelect?.(currentTarget.value);
            closeSoon();
          }}
        >
          {entries.map((entry) => (
            <option key={entry.value} value={entry.value}>
              {compact && !isOpen ? (entry.shortLabel ?? entry.value) : entry.label}
            </option>
          ))}
        </select>
      )}
    </DialogField>
  );
}
