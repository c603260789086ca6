import { useId } from 'react';
import { FormInput } from '../../../components/forms/FormInput';
import { openTextInputMenu } from '../../../components/forms/openTextInputMenu';

interface Props {
  label: string;
  /** For a column or row that names its fields already. */
  isLabelHidden?: boolean;
  value: string;
  placeholder?: string;
  /** More than one line of text. */
  rows?: number;
  type?: 'date';
  title?: string;
  /** Writes into it at once. */
  isFocused?: boolean;
  /** At every keystroke. */
  onChange(text: string): void;
}

export function CanvasField({ label, isLabelHidden, value, placeholder, rows, type, title, isFocused, onChange }: Props) {
  const id = useId();
  const name = isLabelHidden ? { 'aria-label': label } : {};
  const field = rows ? (
    <textarea
      id={id}
      className="form-control"
      rows={rows}
      placeholder={placeholder}
      value={value}
      onChange={(event) => onChange(event.currentTarget.value)}
      onContextMenu={(event) => openTextInputMenu(event, onChange)}
      {...name}
    />
  ) : (
    <FormInput
      htmlId={id}
      type={type}
      className="form-control"
      placeholder={placeholder}
      value={value}
      autoselect={isFocused}
      onChange={onChange}
      htmlAttributes={{ title, ...name }}
    />
  );
  if (isLabelHidden) return field;
  return (
    <div className="form-group">
      <label htmlFor={id}>{label}</label>
      {field}
    </div>
  );
}
