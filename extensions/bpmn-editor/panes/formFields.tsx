/*
 * Draws the form fields of a user task as a list of editors, or a hint and a paste button while
 * there are none. The model owns the fields; useFieldStates keeps beside them which ones are open,
 * which one is new and which id each first had, and brings this up to date during the draw when
 * the list of ids has changed.
 */
import './formFields/formFields.css';
import { isEqual, xor } from 'es-toolkit';
import { useState } from 'react';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnElementKind } from '../shared/elements/BpmnElementKind';
import { FormFieldEditor } from './formFields/FormFieldEditor';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

/** The form that a user task shows to the person who works on it. */
export const forms = { PropertiesUserTaskFormFields: FormFields } satisfies PaneForms;

function FormFields(props: PaneFormProps) {
  const { quarrow, model, element } = props;
  assertElementKind(element, BpmnElementKind.UserTask);
  const { formFields = [] } = element;
  const { openIds, newId, firstIds, toggle } = useFieldStates(formFields.map(({ id }) => id));
  if (formFields.length > 0)
    return formFields.map((field, index) => (
      <FormFieldEditor
        key={`${index}_${firstIds[field.id] ?? field.id}`}
        {...props}
        field={field}
        index={index}
        isOpen={openIds.includes(field.id)}
        isNew={field.id === newId}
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

/** At first the last field is open, later also the one that was just added. A renamed one keeps its first id as key, and with it the focus. */
function useFieldStates(ids: string[]) {
  const [state, setState] = useState({ ids, openIds: ids.slice(-1), newId: '', firstIds: {} as Record<string, string> });
  // Each draw builds a new array, so the ids are compared by content; by reference, setting state
  // during the draw would never come to an end.
  if (!isEqual(ids, state.ids)) {
    const added = ids.filter((id) => !state.ids.includes(id)).slice(0, 1);
    const openIds = [...state.openIds.filter((id) => ids.includes(id)), ...added];
    const firstIds = { ...state.firstIds };
    // Same length with an unknown id is taken as a rename: when [a, b] becomes [a, c], c takes
    // over the first id b and the key stays 1_b. A later rename from c to d still finds b through
    // firstIds.
    if (ids.length === state.ids.length) {
      for (const id of added) {
        const oldId = state.ids[ids.indexOf(id)]!;
        firstIds[id] = firstIds[oldId] ?? oldId;
      }
    }
    // Only a longer list has a new field to scroll to; a rename leaves newId empty.
    const [newId = ''] = ids.length > state.ids.length ? added : [];
    setState({ ids, openIds, newId, firstIds });
  }
  const toggle = (id: string) => setState((current) => ({ ...current, openIds: xor(current.openIds, [id]) }));
  return { ...state, toggle };
}
