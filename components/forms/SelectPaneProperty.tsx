import { type ReactNode, useId } from 'react';
import Select, { components, type OptionProps } from 'react-select';
import { SelectIndicator } from './SelectIndicator';
import { selectStyle } from './selectStyle';
import { useChoice } from './useChoice';

export interface SelectOption {
  label: string;
  value: string;
  dataTestOptionValue?: string;
}

export interface SelectPanePropertyProps {
  htmlId?: string;
  label?: string;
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
  const labelId = useId();
  return (
    <div className={className}>
      {label && (
        // biome-ignore lint/a11y/noLabelWithoutControl: the control refers to it
        <label id={labelId}>{label}</label>
      )}
      <Select<SelectOption, boolean>
        {...selectStyle}
        id={htmlId}
        aria-labelledby={label ? labelId : undefined}
        isSearchable={false}
        isMulti={isMulti === true}
        isClearable={isClearable === true}
        options={options}
        formatOptionLabel={formatOptionLabel}
        value={isMulti ? chosen : options.find((option) => option.value === (chosen as SelectOption | null)?.value)}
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

function Option(props: OptionProps<SelectOption>) {
  const { dataTestOptionValue, value } = props.data;
  const innerProps = { ...props.innerProps, 'data-test-option-value': dataTestOptionValue ?? value };
  return <components.Option {...props} innerProps={innerProps} />;
}
