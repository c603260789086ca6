import './formFields/formFields.css';
import { isEqual, xor } from 'es-toolkit';
import { useState } from 'react';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnElementKind } from '../shared/elements/BpmnElementKind';
import { FormFieldEditor } from './formFields/FormFieldEditor';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

/** The form that a user task shows to the person who works on it. */
export const forms: PaneForms = { PropertiesUserTaskFormFields: FormFields };

function FormFields(props: PaneFormProps) {
  const { quarrow, model, element } = props;
  assertElementKind(element, BpmnElementKind.UserTask);
  const { formFields = [] } = element;
  const { openIds, toggle } = useOpenFields(formFields.map(({ id }) => id));
  if (formFields.length > 0)
    return formFields.map((field, index) => (
      <FormFieldEditor
        key={`${index}_${field.id}`}
        {...props}
        field={field}
        index={index}
        isOpen={openIds.includes(field.id)}
        onToggle={() => toggle(field.id)}
      />
    ));
  const pasteArgs = [model, element.id];
  return (
    <>
      <p className="text-muted">Use the + icon to add form fields.</p>
      {quarrow.commands.isCommandEnabled('bpmn.formField.paste', pasteArgs) && (
        <button type="button" className="btn-link" onClick={() => quarrow.commands.executeCommand('bpmn.formField.paste', pasteArgs)}>
          Paste Form Field
        </button>
      )}
    </>
  );
}

/** At first the last field is open, later also the one that was just added. */
function useOpenFields(ids: string[]) {
  const [state, setState] = useState({ ids, openIds: ids.slice(-1) });
  if (!isEqual(ids, state.ids)) {
    const added = ids.filter((id) => !state.ids.includes(id)).slice(0, 1);
    setState({ ids, openIds: [...state.openIds.filter((id) => ids.includes(id)), ...added] });
  }
  const toggle = (id: string) => setState(({ ids, openIds }) => ({ ids, openIds: xor(openIds, [id]) }));
  return { openIds: state.openIds, toggle };
}
