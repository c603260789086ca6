import './formFields.css';
import { type CSSProperties, useRef } from 'react';
import { FormFieldType as Type } from '../../shared/elements/BpmnFormField';
import { changeField, type FieldProps } from './formFieldChanges';

/** Types whose values the system's own pickers can choose, with the form in which these are written. */
const formats: Partial<Record<Type, string>> = {
  [Type.Color]: '#rrggbb',
  [Type.Date]: 'yyyy-MM-dd',
  [Type.DatetimeLocal]: 'yyyy-MM-ddThh:mm',
  [Type.Month]: 'yyyy-MM',
  [Type.Time]: 'hh:mm',
  [Type.Week]: 'yyyy-Www',
};

export const getValueFormat = (type: Type): string | undefined => formats[type];

/** Chooses the default value of a field. */
export function ValuePicker(props: FieldProps) {
  const { type, defaultValue = '' } = props.field;
  const input = useRef<HTMLInputElement>(null);
  const open = () => {
    const { current: element } = input;
    element!.value = defaultValue;
    // not React's event, which tells of every colour that the pointer touches on its way
    element!.onchange = () => changeField(props, { defaultValue: element!.value });
    element!.showPicker();
  };
  return (
    <span className="value-picker">
      <input ref={input} type={type} tabIndex={-1} aria-hidden />
      <button type="button" className="pane-header__icon" title={type === Type.Color ? 'Choose a color' : 'Choose a value'} onClick={open}>
        {type === Type.Color ? (
          <span className="value-picker__color" style={{ '--color': defaultValue } as CSSProperties} />
        ) : (
          <i className={type === Type.Time ? 'fal fa-clock' : 'far fa-calendar'} />
        )}
      </button>
    </span>
  );
}
