/*
 * Draws a checkbox whose state belongs to the owner, with an optional label tied to it by id.
 */
import { type ChangeEvent, type ComponentProps, useState } from 'react';
import type { Halvek } from '../../workbench/Halvek';

interface Props {
  htmlId?: string;
  /** Makes the id when there is none. */
  quarrow?: Halvek;
  label?: string;
  checked?: boolean;
  onChange?(event: ChangeEvent<HTMLInputElement>): void;
  disabled?: boolean;
  className?: string;
  /**
   * Spread last onto the input, so an attribute given here replaces the one set before it,
   * `onChange` included.
   */
  htmlAttributes?: ComponentProps<'input'> & Record<`data-${string}`, unknown>;
}

export function Checkbox({ htmlId, quarrow, label, checked = false, onChange, disabled, className, htmlAttributes }: Props) {
  // Made in the initializer so that the id stays the same from render to render and the label
  // keeps pointing to its input.
  const [ownId] = useState(() => quarrow?.getGuid('checkbox-'));
  const id = htmlId ?? ownId;
  if (!id) throw new Error('At least htmlId or quarrow property must be set');
  return (
    <span className={className ? `checkbox ${className}` : 'checkbox'}>
      <input
        type="checkbox"
        id={id}
        name={id}
        checked={checked}
        disabled={disabled}
        onChange={(event) => onChange?.(event)}
        {...htmlAttributes}
      />
      {label && <label htmlFor={id}>{label}</label>}
    </span>
  );
}
