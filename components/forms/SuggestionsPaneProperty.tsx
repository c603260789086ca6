import { type ReactElement, type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { components, type InputProps, type OptionProps, type SelectInstance } from 'react-select';
import CreatableSelect from 'react-select/creatable';
import { matchesSearchPhrase, type SearchQuery } from '../panes/matchesSearchPhrase';
import { SelectIndicator } from './SelectIndicator';
import { selectStyle } from './selectStyle';
import { useChoice } from './useChoice';
import { useValidation } from './useValidation';
import { ValidationErrors } from './ValidationErrors';
import type { Validator } from './validators';

export type Suggestion = string | { label: string; value: string; sublabel?: ReactNode };

/** The label is drawn, the text is what typing filters by. */
export interface SuggestionOption {
  label: ReactNode;
  value: string;
  filterText?: string;
}

export interface SuggestionsPanePropertyProps {
  htmlId?: string;
  label?: string | ReactElement;
  value?: SuggestionOption | string | null;
  placeholder?: string;
  /** A function is asked each time the list opens. */
  suggestions: Suggestion[] | Promise<Suggestion[]> | (() => Promise<Suggestion[]>);
  /** Gets null when the field was cleared. A text that is no suggestion comes as an option of its own. */
  onChange?(option: SuggestionOption | null): void;
  onValidate?: Validator<SuggestionOption | null> | Validator<SuggestionOption | null>[];
  searchQuery?: SearchQuery | null;
  className?: string;
  isClearable?: boolean;
}

/** A text field that offers texts. */
export function SuggestionsPaneProperty(props: SuggestionsPanePropertyProps) {
  const { htmlId, label, value, placeholder, suggestions, onChange, onValidate, searchQuery, className = 'form-group' } = props;
  const [options, loadOptions] = useOptions(suggestions);
  const ownerOption = typeof value === 'string' ? (value ? toSuggestionOption(value) : null) : (value ?? null);
  const [text, setText] = useState(ownerOption?.value ?? '');
  const [chosen, setChosen] = useChoice(ownerOption, (option) => setText(option?.value ?? ''));
  const chosenText = chosen?.value ?? '';
  const { errors, commit } = useValidation(onValidate, onChange);
  const select = useRef<SelectInstance<SuggestionOption>>(null);
  const labelId = useId();

  const choose = (option: SuggestionOption | null) => {
    setChosen(option);
    setText(option?.value ?? '');
    commit(option);
  };
  const isFound = searchQuery && matchesSearchPhrase(typeof value === 'string' ? value : value?.value, searchQuery);
  const typed = text === chosenText ? '' : text; // the value stands in the field to be edited, and hides no suggestion before that
  return (
    <div className={isFound ? `${className} form-group--with-search-result` : className}>
      {label && (
        // biome-ignore lint/a11y/noLabelWithoutControl: the control refers to it
        <label id={labelId}>{label}</label>
      )}
      <CreatableSelect<SuggestionOption>
        {...selectStyle}
        ref={select}
        id={htmlId}
        aria-labelledby={label ? labelId : undefined}
        options={options}
        onMenuOpen={loadOptions}
        value={chosen}
        placeholder={placeholder}
        isClearable={props.isClearable === true}
        inputValue={text}
        onInputChange={(newText, { action }) => {
          if (action === 'input-change') setText(newText);
          else if (action === 'input-blur') setText(chosenText);
        }}
        onKeyDown={(event) => {
          if (event.key !== 'Escape') return;
          event.preventDefault(); // the control would keep the focus
          select.current?.blur();
        }}
        filterOption={({ data }) => '__isNew__' in data || getFilterText(data).toLowerCase().includes(typed.toLowerCase())}
        isValidNewOption={() => typed !== ''}
        formatCreateLabel={(newText) => `Use "${newText}" ...`}
        createOptionPosition="first"
        onChange={choose}
        onCreateOption={(newText) => choose({ label: newText, value: newText })}
        components={{ Input, Option, DropdownIndicator: SelectIndicator }}
      />
      <ValidationErrors errors={errors} />
    </div>
  );
}

function useOptions(suggestions: SuggestionsPanePropertyProps['suggestions']): [options: SuggestionOption[], load: () => void] {
  const [loaded, setLoaded] = useState<Suggestion[]>([]);
  useEffect(() => {
    if (!(suggestions instanceof Promise)) return;
    let isCurrent = true;
    void suggestions.then((list) => isCurrent && setLoaded(list));
    return () => {
      isCurrent = false;
    };
  }, [suggestions]);
  const load = () => typeof suggestions === 'function' && void suggestions().then(setLoaded);
  return [(Array.isArray(suggestions) ? suggestions : loaded).map(toSuggestionOption), load];
}

function toSuggestionOption(suggestion: Suggestion): SuggestionOption {
  if (typeof suggestion === 'string') return { label: suggestion, value: suggestion, filterText: suggestion };
  const { label, value, sublabel } = suggestion;
  if (!sublabel) return suggestion;
  const filterText = typeof sublabel === 'string' ? `${label} • ${sublabel}` : label;
  const richLabel = (
    <div className="property-suggestion" title={filterText}>
      <span className="property-suggestion__label">{label}</span>
      <span className="property-suggestion__sublabel">{sublabel}</span>
    </div>
  );
  return { label: richLabel, value, filterText };
}

const getFilterText = ({ filterText, label, value }: SuggestionOption) => filterText ?? (typeof label === 'string' ? label : value);

/** The kit hides it after a choice and shows the value beside it, but here the value stands in it. */
function Input(props: InputProps<SuggestionOption, false>) {
  return <components.Input {...props} isHidden={false} />;
}

function Option(props: OptionProps<SuggestionOption>) {
  const innerProps = { ...props.innerProps, 'data-test-option-value': props.data.value };
  return <components.Option {...props} innerProps={innerProps} />;
}
