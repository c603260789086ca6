/*
 * Draws the fields of a filter pane and writes each change straight to the model. The fields hold
 * no state of their own: what they show is read from `model.filters` on each render, and a change
 * goes back through `applyGenericFilter`, `applyBound` or `replaceFilters`. Values are turned into
 * texts for the controls and back again on the way to the model.
 */
import { pickBy } from 'es-toolkit';
import { useId } from 'react';
import { FormInput, type FormInputProps } from '../../../../components/forms/FormInput';
import { PaneProperty } from '../../../../components/forms/PaneProperty';
import type { SelectOption } from '../../../../components/forms/SelectPaneProperty';
import { ValidationErrors } from '../../../../components/forms/ValidationErrors';
import { PaneContentContainer } from '../../../../components/panes/PaneInner';
import type { Bounds, EngineListModel } from '../EngineListModel';
import { isNoDate } from '../readPartialDate';
import type { FilterField } from './FilterField';

/** Every key that is pressed filters the list; Escape removes the filter. */
export function FilterPaneContent({ model, fields }: { model: EngineListModel; fields: FilterField[] }) {
  return (
    <PaneContentContainer>
      {fields.map((field, index) => (
        <Field key={index} model={model} field={field} />
      ))}
    </PaneContentContainer>
  );
}

function Field({ model, field }: { model: EngineListModel; field: FilterField }) {
  const { filters } = model;
  switch (field.type) {
    case 'divider':
      return <hr />;
    case 'caption':
      return <b className="engine-list-filter__caption">{field.label}</b>;
    case 'text': {
      const { key, label, isSupported, isPointless } = field;
      // Only an explicit `false` hides the field; one without `isSupported` is shown.
      if (isSupported?.(model) === false) return null;
      const disabled = isPointless?.(model) ?? false;
      // A pointless field looks empty, but its filter is left as it is in the model.
      const value = disabled ? '' : String(filters[key] ?? '');
      const apply = (typed: string) => void model.applyGenericFilter(key, typed);
      return <TextField label={label} value={value} disabled={disabled} onChange={apply} onCancel={() => apply('')} />;
    }
    case 'date': {
      const { key, label, bound } = field;
      // Escape passes no text, which removes this bound and leaves the other to itself.
      const apply = (typed?: string) => void model.applyBound(key, bound, typed);
      const value = String(getBound(model, key, bound) ?? '');
      // The text is applied even when it is no date; the error is only shown beside it.
      const error = isNoDate(value) ? 'This is no date.' : undefined;
      return (
        <TextField label={label} value={value} error={error} placeholder="YYYY-MM-DD HH:mm:ss" onChange={apply} onCancel={() => apply()} />
      );
    }
    case 'duration': {
      const { key, label, bound } = field;
      const milliseconds = Number(getBound(model, key, bound) ?? 0);
      // Typed in seconds, kept in whole milliseconds: `1.5` becomes 1500. Escape passes the empty
      // text, which becomes 0.
      const apply = (typed = '') => void model.applyBound(key, bound, Math.round(Number(typed) * 1000));
      // A bound of 0 counts as none and shows the placeholder, so 1500 appears as `1.5` and 0 as
      // nothing.
      const value = milliseconds ? String(milliseconds / 1000) : '';
      return <TextField type="number" label={label} value={value} placeholder="0" onChange={apply} onCancel={() => apply()} />;
    }
    case 'choice':
      return <ChoiceField model={model} field={field} />;
    case 'combination':
      return <CombinationField model={model} field={field} />;
  }
}

const getBound = ({ filters }: EngineListModel, key: string, bound: string) => (filters[key] as Bounds | undefined)?.[bound];

/**
 * Everything but the label and the error goes on to the input. The generated id ties the label to
 * it, also when several fields have the same label.
 */
function TextField({ label, error, ...input }: FormInputProps & { label: string; error?: string }) {
  const id = useId();
  return (
    <div className="form-group">
      <label htmlFor={id}>{label}</label>
      <FormInput htmlId={id} className={error ? 'form-control is-invalid' : 'form-control'} {...input} />
      {error && <ValidationErrors errors={[error]} />}
    </div>
  );
}

function ChoiceField({ model, field }: { model: EngineListModel; field: Extract<FilterField, { type: 'choice' }> }) {
  const { key, label, options, isMulti, isSupported } = field;
  if (isSupported?.(model) === false) return null;
  // the control knows only texts
  const entries = options.map((option): SelectOption => ({ label: option.label, value: String(option.value) }));
  const filter = model.filters[key];
  // The filter may be one value or several. Only `undefined` means none: `null` becomes the text
  // `null` and selects the option for what has no value.
  const chosen = (filter === undefined ? [] : [filter].flat()).map(String);
  const apply = (choice: SelectOption | readonly SelectOption[] | null) => {
    // Finds the option again by its text to get the real value back, so `'true'` becomes `true`.
    // The texts of the options must therefore differ: `null` beside `'null'` would give the first
    // of them.
    const values = (choice ? [choice].flat() : []).map(({ value }) => options.find((option) => String(option.value) === value)!.value);
    // An empty choice removes the filter instead of leaving an empty list.
    void model.applyGenericFilter(key, values.length === 0 ? undefined : isMulti ? values : values[0]);
  };
  const selected = entries.filter(({ value }) => chosen.includes(value));
  return (
    <PaneProperty
      type="select"
      label={label}
      options={entries}
      isMulti={isMulti}
      isClearable
      value={isMulti ? selected : (selected[0] ?? null)}
      onChange={apply}
    />
  );
}

function CombinationField({ model, field }: { model: EngineListModel; field: Extract<FilterField, { type: 'combination' }> }) {
  const { filters } = model;
  const options = field.options.filter(({ isSupported }) => isSupported?.(model) ?? true);
  // The first option whose filters all agree is shown. An option with `undefined` for a key agrees
  // when that filter isn't set. Values are compared by identity, so a filter that holds an array
  // wouldn't match an equal one.
  const active = options.find((option) => Object.entries(option.filters).every(([key, value]) => filters[key] === value));
  // The label is the value as well, so labels must be unique within the field.
  const createEntry = ({ label }: { label: string }): SelectOption => ({ label, value: label });
  const apply = (choice: SelectOption) => {
    const chosen = options.find(({ label }) => label === choice.value)!;
    // Replaces everything in one call and drops what the choice sets to undefined: `{ a: 1, b: 2
    // }` with the choice `{ a: undefined, c: 3 }` becomes `{ b: 2, c: 3 }`.
    void model.replaceFilters(pickBy({ ...filters, ...chosen.filters }, (value) => value !== undefined));
  };
  return (
    <PaneProperty
      type="select"
      label={field.label}
      options={options.map(createEntry)}
      value={active && createEntry(active)}
      onChange={(choice) => apply(choice as SelectOption)}
    />
  );
}
