/*
 * Edits a cron expression either in an assistant with presets, fields and toggle buttons or as
 * plain text. Both modes share `text`, which can be ahead of the owner's value and is parsed into
 * six fields at each draw. An edit in the assistant puts a whole expression together and passes it
 * through `change` to the local text and then to the owner. The preview below shows the expression
 * and, if it has five or six parts, its meaning in German.
 */
import './pickers.css';
import { useId, useState } from 'react';
import { FormInput } from '../../../../components/forms/FormInput';
import { type CronFields, describeCronFields, formatCronFields, months, parseCronFields, toggleListEntry, weekdays } from './cronFields';
import { PickerModes } from './PickerModes';
import { useNewestText } from './useNewestText';

/**
 * Six parts with the seconds first: '0 0 9 * * 1' is second 0, minute 0, hour 9, on weekday 1,
 * which `weekdays` labels "Mo".
 */
const presets: [label: string, expression: string][] = [
  ['Jede Minute', '0 * * * * *'],
  ['Alle 5 Minuten', '0 */5 * * * *'],
  ['Alle 15 Minuten', '0 */15 * * * *'],
  ['Alle 30 Minuten', '0 */30 * * * *'],
  ['Jede Stunde', '0 0 * * * *'],
  ['Jeden Tag um Mitternacht', '0 0 0 * * *'],
  ['Jeden Tag um 12:00', '0 0 12 * * *'],
  ['Jeden Montag um 9:00', '0 0 9 * * 1'],
  ['Erster des Monats', '0 0 0 1 * *'],
];

const rows: [field: keyof CronFields, label: string, hint: string][][] = [
  [
    ['second', 'Sekunde', '0-59, *, */n'],
    ['minute', 'Minute', '0-59, *, */n'],
    ['hour', 'Stunde', '0-23, *, */n'],
  ],
  [
    ['dayOfMonth', 'Tag des Monats', '1-31, *, */n'],
    ['month', 'Monat', '1-12, *, */n'],
  ],
];

/**
 * The month also has a text field in `rows`. Both edit the same part of the expression, so typing
 * "1,3" there shows "Jan" and "Mär" as pressed here.
 */
const lists: [field: keyof CronFields, label: string, options: Map<string, string>][] = [
  ['dayOfWeek', 'Wochentage:', weekdays],
  ['month', 'Monate:', months],
];

interface Props {
  value: string;
  onChange(expression: string): void;
}

/** Builds the expression of a timer that fires again and again. */
export function CronPicker({ value, onChange }: Props) {
  // The modes are also the labels of their buttons.
  const [mode, setMode] = useState<'Assistent' | 'Cron-Ausdruck'>('Assistent');
  const [text, setText] = useNewestText(value);
  // Parses the local text, not `value`: a second quick edit would otherwise start from the fields
  // as they were before the first one.
  const fields = parseCronFields(text);
  // `parseCronFields` answers with "every minute" for any other count of parts, and the preview
  // would give that as the meaning of a runtime expression.
  const isCron = [5, 6].includes(text.trim().split(/\s+/).length); // else a runtime expression, or unfinished
  const change = (expression: string) => {
    setText(expression);
    onChange(expression);
  };
  // In the text mode, typing only moves the preview. The owner hears of the text on commit, and a
  // cancel brings the preview back to the owner's value.
  return (
    <div className="picker" lang="de">
      <PickerModes modes={['Assistent', 'Cron-Ausdruck']} active={mode} onChange={setMode} />
      {mode === 'Assistent' ? (
        <Assistant fields={fields} onChange={change} />
      ) : (
        <div>
          <FormInput
            className="form-control"
            placeholder="z.B. 0 0 12 * * *"
            value={value}
            onChange={setText}
            onCommit={change}
            onCancel={() => setText(value)}
            htmlAttributes={{ 'aria-label': 'Cron-Ausdruck' }}
          />
          <div className="text-input__hint">Format: Sekunde Minute Stunde Tag Monat Wochentag</div>
        </div>
      )}
      {text && (
        <div className="picker__preview">
          Cron: {text}
          <br />
          {isCron && `Bedeutung: ${describeCronFields(fields)}`}
        </div>
      )}
    </div>
  );
}

/**
 * Is unmounted when the mode changes, so the further options are closed again after a visit to the
 * text mode.
 */
function Assistant({ fields, onChange }: { fields: CronFields; onChange(expression: string): void }) {
  // Prefix for the ids that tie labels to inputs: the select has it alone, the fields have their
  // name added.
  const id = useId();
  const [showsMore, setShowsMore] = useState(false);
  // an empty field means the same as a star, which would vanish under the hands of somebody who types "*/5"
  const [typedStar, setTypedStar] = useState<keyof CronFields | null>(null);
  // a blank would part the expression, and an empty field would be missing in it
  const setField = (name: keyof CronFields, text: string) =>
    onChange(formatCronFields({ ...fields, [name]: text.replace(/\s/g, '') || '*' }));
  // The select's value is fixed to the empty option, so it returns to its prompt after a choice
  // and the same preset can be chosen again. A preset replaces the whole expression, whereas
  // `setField` keeps the other five fields.
  return (
    <>
      <div>
        <label htmlFor={id}>Schnellauswahl:</label>
        <select id={id} className="form-control" value="" onChange={(event) => onChange(event.currentTarget.value)}>
          <option value="" disabled>
            Vorlage wählen...
          </option>
          {presets.map(([label, expression]) => (
            <option key={label} value={expression}>
              {label}
            </option>
          ))}
        </select>
      </div>
      <button type="button" className="btn-link picker__more" aria-expanded={showsMore} onClick={() => setShowsMore(!showsMore)}>
        {showsMore ? 'Weniger Optionen' : 'Mehr Optionen'}
      </button>
      {showsMore && (
        <>
          {rows.map((row, index) => (
            <div key={index} className="picker__row">
              {row.map(([name, label, hint]) => (
                <div key={name}>
                  <label htmlFor={id + name}>{label}</label>
                  <FormInput
                    htmlId={id + name}
                    className="form-control"
                    placeholder="*"
                    value={fields[name] === '*' && typedStar !== name ? '' : fields[name]}
                    onChange={(text) => {
                      setTypedStar(text === '*' ? name : null);
                      setField(name, text);
                    }}
                    htmlAttributes={{ 'data-is-stored': true }} // at every key
                  />
                  <div className="text-input__hint">{hint}</div>
                </div>
              ))}
            </div>
          ))}
          {lists.map(([name, label, options]) => (
            <fieldset key={name}>
              <legend>{label}</legend>
              <div className="picker__buttons">
                {[...options].map(([value, text]) => (
                  <button
                    key={value}
                    type="button"
                    className="picker__button"
                    aria-pressed={fields[name].split(',').includes(value)}
                    onClick={() => setField(name, toggleListEntry(fields[name], value))}
                  >
                    {text}
                  </button>
                ))}
              </div>
            </fieldset>
          ))}
        </>
      )}
    </>
  );
}
