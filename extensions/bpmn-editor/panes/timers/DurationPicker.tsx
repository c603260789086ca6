/*
 * Edits an ISO 8601 duration through six number fields or as plain text. The fields hold no
 * numbers of their own: the text is parsed at each draw, and an edit replaces one number and
 * formats the whole duration again. The result goes to the local text and then to the owner, while
 * the text mode shows the owner's value and reports on commit.
 */
import './pickers.css';
import { useId, useState } from 'react';
import { FormInput } from '../../../../components/forms/FormInput';
import { type DurationFields, formatIsoDuration, parseIsoDuration } from './isoDuration';
import { PickerModes } from './PickerModes';
import { useNewestText } from './useNewestText';

/**
 * A number above its limit is cut, not carried over: 75 minutes become 59, with the hours
 * unchanged.
 */
const rows: [label: string, field: keyof DurationFields, limit: number][][] = [
  [
    ['Jahre', 'years', 9999],
    ['Monate', 'months', 11],
    ['Tage', 'days', 9999],
  ],
  [
    ['Stunden', 'hours', 9999],
    ['Minuten', 'minutes', 59],
    ['Sekunden', 'seconds', 59],
  ],
];

interface Props {
  value: string;
  onChange(duration: string): void;
}

/** Builds the text of a time span. */
export function DurationPicker({ value, onChange }: Props) {
  const id = useId();
  const [mode, setMode] = useState<'Felder' | 'ISO 8601'>('Felder');
  const [text, setText] = useNewestText(value);
  // A text that the parser does not know, such as a runtime expression, leaves all fields empty,
  // though the preview still shows it.
  const fields = parseIsoDuration(text);
  const setField = (name: keyof DurationFields, input: HTMLInputElement, limit: number) => {
    const number = input.value === '' ? 0 : Number.parseInt(input.value, 10);
    // For input that is no number yet, the browser reports an empty value with `badInput`; it
    // would pass for 0 and delete the unit. The negated comparison turns away NaN as well as
    // negative numbers.
    if (input.validity.badInput || !(number >= 0)) return;
    // From "P1DT2H", entering 5 minutes gives "P1DT2H5M". Clearing the last field that is not zero
    // gives an empty text.
    const duration = formatIsoDuration({ ...fields, [name]: Math.min(number, limit) });
    setText(duration);
    onChange(duration);
  };
  return (
    <div className="picker" lang="de">
      <PickerModes modes={['Felder', 'ISO 8601']} active={mode} onChange={setMode} />
      {mode === 'Felder' ? (
        <>
          {rows.map((row, index) => (
            <div key={index} className="picker__row">
              {row.map(([label, name, limit]) => (
                <div key={name}>
                  <input
                    id={id + name}
                    type="number"
                    className="form-control"
                    min={0}
                    max={limit}
                    placeholder="0"
                    data-is-stored // at every key
                    value={fields[name] || ''}
                    onChange={(event) => setField(name, event.currentTarget, limit)}
                  />
                  <label htmlFor={id + name}>{label}</label>
                </div>
              ))}
            </div>
          ))}
          {text && <div className="picker__preview">ISO 8601: {text}</div>}
        </>
      ) : (
        <FormInput
          className="form-control"
          placeholder="z.B. PT5S, P1DT2H30M"
          value={value}
          onCommit={onChange}
          htmlAttributes={{ 'aria-label': 'ISO 8601' }}
        />
      )}
    </div>
  );
}
