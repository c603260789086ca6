/*
 * Draws a select within a dialog field and holds the chosen value itself, reporting each change
 * through `onSelect`. It also follows whether the drop-down list is open, because a compact item
 * shows short labels while closed and full ones while open.
 */
import { type SyntheticEvent, useState } from 'react';
import type { DialogSelect } from '../../workbench/dialogs/DialogOptions';
import { DialogField } from './DialogField';
import type { ValidationErrorList } from './DialogItem';

interface Props {
  item: DialogSelect;
  errors: ValidationErrorList;
  onSelect?(value: string): void;
}

export function SelectItem({ item, errors, onSelect }: Props) {
  const { id, label, value, entries, compact, hint } = item;
  // The item's value counts only at the first render; later changes come from the user. Without a
  // value the first entry is chosen, as the browser would show it anyway.
  const [chosen, setChosen] = useState(value ?? entries[0]?.value);
  // Looked up one animation frame after a click, key, blur or change, when the browser has had
  // time to open or close the list.
  const [isOpen, setOpen] = useState(false);
  /** No event tells of the list itself. */
  const followList = ({ currentTarget: select }: SyntheticEvent<HTMLSelectElement>) =>
    void requestAnimationFrame(() => setOpen(select.matches(':open')));
  return (
    <DialogField id={id} label={label} hint={hint} errors={errors} value={chosen}>
      {(invalidClass) => (
        <select
          id={id}
          name={id}
          aria-labelledby={label ? undefined : 'dialog-name'}
          className={`select__control ${invalidClass}`}
          value={chosen}
          onClick={followList}
          onKeyDown={followList}
          onKeyUp={followList}
          onBlur={followList}
          onChange={(event) => {
            const { value: newValue } = event.currentTarget;
            setChosen(newValue);
            onSelect?.(newValue);
            followList(event);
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
