/*
 * Draws a react-select control with an optional label and reports what the user chooses. A choice
 * goes into `useChoice` first and then to the owner, so it shows even before the owner's value
 * follows. While the list is open, drawing and type-ahead both use the options it was opened with.
 * Type-ahead moves react-select's own focus through its instance. Loading the module also
 * publishes the select components under 'selectControls'.
 */
import { type KeyboardEvent, type ReactNode, useId, useRef, useState } from 'react';
import Select, { components, type OptionProps, type SelectInstance } from 'react-select';
import CreatableSelect from 'react-select/creatable';
import { publishSharedInstance } from '../getSharedInstance';
import { useTypeAhead } from '../useTypeAhead';
import { SelectIndicator } from './SelectIndicator';
import { selectStyle } from './selectStyle';
import { useChoice } from './useChoice';

publishSharedInstance('selectControls', { CreatableSelect, Select, components });

export interface SelectOption {
  label: string;
  value: string;
  /**
   * Goes into the `data-test-option-value` attribute of the drawn option; without it the `value`
   * does.
   */
  dataTestOptionValue?: string;
}

export interface SelectPanePropertyProps {
  htmlId?: string;
  label?: string;
  /** Where no label is drawn. */
  ariaLabel?: string;
  /**
   * With `isMulti` it is shown as it comes. A single option is looked up in `options` by its
   * `value`, so one that is not listed there shows as nothing chosen.
   */
  value?: SelectOption | SelectOption[] | null;
  placeholder?: string;
  options: SelectOption[];
  /** Draws an option where its label alone is not enough. */
  formatOptionLabel?(option: SelectOption): ReactNode;
  isMulti?: boolean;
  isClearable?: boolean;
  onChange?(value: SelectOption | readonly SelectOption[] | null): void;
  className?: string;
}

export function SelectPaneProperty(props: SelectPanePropertyProps) {
  const { htmlId, label, value, placeholder, options, formatOptionLabel, isMulti, isClearable, onChange, className = 'form-group' } = props;
  const [chosen, setChosen] = useChoice(value);
  // an open list stays as it is: new options would push away the one to which the user has gone
  const [openOptions, setOpenOptions] = useState<SelectOption[] | null>(null);
  // The type-ahead must search the same list that is drawn, or its index would point at another
  // option.
  const listedOptions = openOptions ?? options;
  const typing = useTypedBeginning(listedOptions);
  const labelId = useId();
  return (
    <div className={className}>
      {label && (
        // biome-ignore lint/a11y/noLabelWithoutControl: the control refers to it
        <label id={labelId}>{label}</label>
      )}
      <Select<SelectOption, boolean>
        {...selectStyle}
        {...typing}
        id={htmlId}
        aria-label={props.ariaLabel}
        aria-labelledby={label ? labelId : undefined}
        isSearchable={false}
        isMulti={isMulti === true}
        isClearable={isClearable === true}
        options={listedOptions}
        onMenuOpen={() => setOpenOptions(options)}
        onMenuClose={() => setOpenOptions(null)}
        formatOptionLabel={formatOptionLabel}
        // with undefined it would go on showing its own last choice
        value={(isMulti ? chosen : options.find((option) => option.value === (chosen as SelectOption | null)?.value)) ?? null}
        placeholder={placeholder}
        onChange={(choice) => {
          setChosen(choice as typeof value);
          onChange?.(choice);
        }}
        components={{ Option, DropdownIndicator: SelectIndicator }}
      />
    </div>
  );
}

/**
 * Stands outside the render: a component created anew each time would make React mount all options
 * again. The inner props of react-select are spread first, as they carry its handlers and ids.
 */
function Option(props: OptionProps<SelectOption>) {
  const { dataTestOptionValue, value } = props.data;
  const innerProps = { ...props.innerProps, 'data-test-option-value': dataTestOptionValue ?? value };
  return <components.Option {...props} innerProps={innerProps} />;
}

/** Letters open the list at the option that begins with them. */
function useTypedBeginning(options: SelectOption[]) {
  const ref = useRef<SelectInstance<SelectOption, boolean>>(null);
  const findByTypeAhead = useTypeAhead();
  return {
    ref,
    onKeyDown(event: KeyboardEvent) {
      const select = ref.current!;
      const { menuIsOpen } = select.props;
      // A closed list has no current option, which -1 stands for; `indexOf` gives -1 too when the
      // focused option is not in the list.
      const currentIndex = menuIsOpen ? options.indexOf(select.state.focusedOption!) : -1;
      const labels = options.map(({ label }) => label);
      const focusedOption = options[findByTypeAhead(event, labels, currentIndex)];
      // An index outside the list, such as -1, gives undefined, and the key is left to
      // react-select.
      if (!focusedOption) return;
      event.preventDefault(); // a blank would choose
      // Has to come before the state is set below: opening focuses the first option, and the later
      // update puts the found one in its place.
      if (!menuIsOpen) select.openMenu('first');
      // Makes react-select scroll after the next update, when the newly focused option is known to
      // it.
      select.scrollToFocusedOptionOnUpdate = true;
      select.setState({ focusedOption, focusedOptionId: select.getFocusedOptionId(focusedOption) });
    },
  };
}
