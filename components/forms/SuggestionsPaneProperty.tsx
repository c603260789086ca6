/*
 * Draws a text field with a list of suggestions and a button that clears it. `useOptions` brings
 * an array, a promise or a function into one list of options for the field. A committed text is
 * matched with that list by `value`, becomes an option or null, and passes through validation
 * before the owner hears of it. The clear button takes the same way with null, so a validator can
 * refuse an empty field as well.
 */
import { type ReactElement, type ReactNode, useEffect, useId, useState } from 'react';
import { matchesSearchPhrase, type SearchQuery } from '../panes/matchesSearchPhrase';
import { FormInput } from './FormInput';
import { SelectIndicator } from './SelectIndicator';
import type { SuggestionOption } from './useSuggestionList';
import { useValidation } from './useValidation';
import { ValidationErrors } from './ValidationErrors';
import type { Validator } from './validators';

export type Suggestion = string | { label: string; value: string; sublabel?: ReactNode };

export interface SuggestionsPanePropertyProps {
  htmlId?: string;
  label?: string | ReactElement;
  value?: SuggestionOption | string | null;
  placeholder?: string;
  /** A function is asked each time the list opens. */
  suggestions: Suggestion[] | Promise<Suggestion[]> | (() => Promise<Suggestion[]>);
  /** Gets null when the field was emptied. A text that is no suggestion comes as an option of its own. */
  onChange?(option: SuggestionOption | null): void;
  onValidate?: Validator<SuggestionOption | null> | Validator<SuggestionOption | null>[];
  /**
   * Marks the field when its value matches; it does not filter the suggestions.
   */
  searchQuery?: SearchQuery | null;
  className?: string;
  isClearable?: boolean;
}

/** A text field that offers texts. */
export function SuggestionsPaneProperty(props: SuggestionsPanePropertyProps) {
  const ownId = useId();
  // The label and the input need a common id, so a generated one steps in when the owner gives
  // none.
  const { htmlId = ownId, label, placeholder, suggestions, onChange, onValidate, searchQuery, className = 'form-group' } = props;
  // A plain text and an option come down to the same text here; null, undefined and an option with
  // an empty `value` all give ''.
  const value = (typeof props.value === 'string' ? props.value : props.value?.value) ?? '';
  const [options, loadOptions] = useOptions(suggestions);
  // The validators get the option or null, not the bare text.
  const { errors, commit } = useValidation(onValidate, onChange);
  const isFound = searchQuery && matchesSearchPhrase(value, searchQuery);
  return (
    <div className={isFound ? `${className} form-group--with-search-result` : className}>
      {label && <label htmlFor={htmlId}>{label}</label>}
      <div className="suggestions-field">
        <FormInput
          htmlId={htmlId}
          className="form-control"
          isMultiline
          value={value}
          placeholder={placeholder}
          suggest={{ options, onOpen: loadOptions }}
          onCommit={(text) => commit(text ? (options.find((option) => option.value === text) ?? { label: text, value: text }) : null)}
        />
        {props.isClearable && value && (
          <button type="button" className="close" tabIndex={-1} title="Clear" onClick={() => commit(null)}>
            <i className="far fa-times" />
          </button>
        )}
        <SelectIndicator />
      </div>
      <ValidationErrors errors={errors} />
    </div>
  );
}

/**
 * The state holds what a promise or function has delivered. Until then the list is empty, or still
 * the former one when a function is asked again.
 */
function useOptions(suggestions: SuggestionsPanePropertyProps['suggestions']): [options: SuggestionOption[], load: () => void] {
  const [loaded, setLoaded] = useState<Suggestion[]>([]);
  // Runs again when `suggestions` is another object, so an owner that creates a new promise at
  // each render has each of them awaited.
  useEffect(() => {
    if (!(suggestions instanceof Promise)) return;
    // A promise that was replaced, or whose field is gone, may still resolve; its list is then
    // dropped instead of covering the newer one.
    let isCurrent = true;
    void suggestions.then((list) => isCurrent && setLoaded(list));
    return () => {
      isCurrent = false;
    };
  }, [suggestions]);
  // Does nothing for an array or a promise, so the field can call it at each opening whatever kind
  // it was given.
  const load = () => typeof suggestions === 'function' && void suggestions().then(setLoaded);
  // An array bypasses the state, so a changed one shows in the same render.
  return [(Array.isArray(suggestions) ? suggestions : loaded).map(toSuggestionOption), load];
}

/**
 * With label 'Title', value 't' and sublabel 'Page' the option keeps 't', draws both texts and is
 * filtered by 'Title • Page'.
 */
function toSuggestionOption(suggestion: Suggestion): SuggestionOption {
  if (typeof suggestion === 'string') return { label: suggestion, value: suggestion, filterText: suggestion };
  const { label, value, sublabel } = suggestion;
  // Has the shape of an option already; without a `filterText` the list filters by its label.
  if (!sublabel) return suggestion;
  // A sublabel that is an element has no text to search, so the label alone counts.
  const filterText = typeof sublabel === 'string' ? `${label} • ${sublabel}` : label;
  const richLabel = (
    <div className="property-suggestion" title={filterText}>
      <span className="property-suggestion__label">{label}</span>
      <span className="property-suggestion__sublabel">{sublabel}</span>
    </div>
  );
  return { label: richLabel, value, filterText };
}
