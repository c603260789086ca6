/*
 * Renders the form fields of a user task as an editable table and writes each edit straight into
 * the diagram model. The table keeps no copy of the fields; its state holds just the selected row,
 * the open cell, the cell to focus and the row keys. A click opens a `FieldInput`, which first
 * hands its text to `commit` and then says through `onEnd` where to go next. Since rows are found
 * by field id, a rename has to carry the selection and the row key along.
 */
import { useState } from 'react';
import { Checkbox } from '../../components/forms/Checkbox';
import { openContextMenu } from '../../components/menus/openMenu';
import type { Halvek } from '../../workbench/Halvek';
import type { BpmnCustomProperty } from '../bpmn-editor/shared/elements/BpmnElement';
import type { BpmnFormField } from '../bpmn-editor/shared/elements/BpmnFormField';
import type { EditedDiagram, UserTask } from './diagramModels';
import { FieldInput } from './FieldInput';
import { fieldTypeLabels } from './fieldTypeLabels';

interface Props {
  quarrow: Halvek;
  model: EditedDiagram;
  taskId: string;
}

export type FieldProperty = 'defaultValue' | 'hint' | 'id' | 'label' | 'type' | 'validation';

/**
 * Tab follows this order too, as `onEnd` finds the next cell by its position here.
 */
const columns: [title: string, property: FieldProperty][] = [
  ['ID', 'id'],
  ['Label', 'label'],
  ['Type', 'type'],
  ['Default Value', 'defaultValue'],
  ['Hint', 'hint'],
  ['Validation', 'validation'],
];

/** The form of a user task as a table: the first click on a row selects it, the next one edits a cell. */
export function FormFields({ quarrow, model, taskId }: Props) {
  // Holds the field's id, not its index, so the selection stays with its field when rows are added
  // or reordered.
  const [selectedId, setSelectedId] = useState<string | null>(null);
  const [editedProperty, setEditedProperty] = useState<FieldProperty | null>(null);
  // The cell whose button takes the focus back after Enter or Escape.
  const [focusedProperty, setFocusedProperty] = useState<FieldProperty | null>(null);
  // Maps a field id to the React key of its row. Ids without an entry serve as their own key.
  const [rowKeys, setRowKeys] = useState<Record<string, string>>({});
  const getRowKey = (id: string) => rowKeys[id] ?? id;
  const task = model.elements.getById(taskId) as UserTask | null; // that of the pane may be older than the last edit
  const formFields = task?.formFields ?? [];

  const commit = (field: BpmnFormField, property: FieldProperty, text: string) => {
    // Leaving a cell with its text unchanged writes nothing to the diagram. Values that are
    // objects are compared as the JSON that was shown for them.
    if (text === getValue(field, property)) return;
    model.elements.setUserTaskFormFieldProperty(taskId, field.id, { [property]: text });
    if (property !== 'id') return;
    // Without this the selection would still name the old id, and the row would lose its highlight
    // and its open cell. The update leaves the selection alone if it has moved to another row. The
    // keys are swapped below: renaming `a` to `b` stores `b: a` and `a: b`, so the row keeps the
    // key `a`, and a later field called `a` gets `b`. Renaming on to `c` gives `c: a` and `b: c`.
    // As keys are only swapped, no two ids share one.
    setSelectedId((current) => (current === field.id ? text : current));
    // the row stays, as the focus may be on its way to the next cell; another field can have the old id one day
    setRowKeys({ ...rowKeys, [text]: getRowKey(field.id), [field.id]: getRowKey(text) });
  };
  const click = (field: BpmnFormField, property: FieldProperty) => {
    // Compares with the selection from before this click: in an unselected row it closes any open
    // cell, and in the selected row it opens the clicked one.
    setEditedProperty(field.id === selectedId ? property : null);
    setSelectedId(field.id);
  };

  return (
    <section className="documentation-pane__form">
      <div className="documentation-pane__header">
        <h2>Form Fields</h2>
        <button
          type="button"
          className="pane-header__icon"
          title="Add Form Field"
          onClick={() => model.elements.addUserTaskFormField(taskId)}
        >
          <i className="far fa-plus" />
        </button>
      </div>
      {formFields.length === 0 ? (
        'No form fields defined. Click the + button to add one.'
      ) : (
        <table className="table documentation-pane__fields">
          <thead>
            <tr>
              {columns.map(([title]) => (
                <th key={title}>{title}</th>
              ))}
              <th>ReadOnly</th>
              <th aria-label="Options" />
            </tr>
          </thead>
          <tbody>
            {formFields.map((field, index) => {
              const isSelected = field.id === selectedId;
              // The right click and the options button open the same menu with these arguments.
              // The index is that of the current render.
              const menuArgs = [model, taskId, field.id, index];
              return (
                <tr
                  key={getRowKey(field.id)}
                  className={isSelected ? 'table__row--active' : undefined}
                  onContextMenu={(event) => openContextMenu(event, 'bpmn/userTask/formField', menuArgs)}
                >
                  {columns.map(([title, property], column) => (
                    <td key={property}>
                      {isSelected && editedProperty === property ? (
                        <FieldInput
                          label={title}
                          property={property}
                          value={getValue(field, property)}
                          takenIds={property === 'id' ? model.elements.getFormFieldIds(taskId) : []}
                          onCommit={(text) => commit(field, property, text)}
                          onEnd={(step) => {
                            // From `id` in column 0, a step of 1 opens `label`. Stepping back from
                            // there, or on from `validation` in column 5, finds no column and
                            // closes the editor, as do 0 and null.
                            setEditedProperty((step && columns[column + step]?.[1]) || null);
                            // Autofocus acts when an element is mounted, which happens as the
                            // button takes the place of the input. After any other end this has to
                            // be null, or the button would pull the focus back from where the user
                            // went.
                            setFocusedProperty(step === 0 ? property : null);
                          }}
                        />
                      ) : (
                        <button
                          type="button"
                          className="documentation-pane__cell"
                          // biome-ignore lint/a11y/noAutofocus: the focus would go to the diagram, where the next key may delete the task
                          autoFocus={isSelected && focusedProperty === property}
                          onClick={() => click(field, property)}
                        >
                          {getText(field, property) || '-'}
                        </button>
                      )}
                    </td>
                  ))}
                  <td>
                    <Checkbox
                      quarrow={quarrow}
                      checked={getCustomProperties(field).some(({ name, value }) => name === 'readOnly' && value === 'true')}
                      onChange={({ target }) =>
                        model.elements.setUserTaskFormFieldProperty(taskId, field.id, {
                          customProperties: markReadOnly(getCustomProperties(field), target.checked),
                        })
                      }
                      htmlAttributes={{ 'aria-label': 'ReadOnly' }}
                    />
                  </td>
                  <td>
                    <button
                      type="button"
                      className="pane-header__icon"
                      title="More options"
                      onClick={(event) => openContextMenu(event, 'bpmn/userTask/formField', menuArgs)}
                    >
                      <i className="mdi mdi-dots-vertical" />
                    </button>
                  </td>
                </tr>
              );
            })}
          </tbody>
        </table>
      )}
    </section>
  );
}

/**
 * Gives the text to edit. `hint` and `validation` live in the parsed custom form, which may be
 * missing; the others lie on the field itself. Null and undefined become empty text, but `false`
 * and `0` keep theirs.
 */
function getValue(field: BpmnFormField, property: FieldProperty): string {
  const value = property === 'hint' || property === 'validation' ? field.parsedCustomForm?.[property] : field[property];
  return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value ?? '');
}

/**
 * Gives the text to show, which differs from the edited one for types alone: a known type appears
 * by its label, an unknown one as it is written.
 */
function getText(field: BpmnFormField, property: FieldProperty): string {
  const value = getValue(field, property);
  return property === 'type' ? (fieldTypeLabels[value] ?? value) : value;
}

/** They come from a text that anybody may have written. */
function getCustomProperties({ parsedCustomForm }: BpmnFormField): BpmnCustomProperty[] {
  const list = parsedCustomForm?.customProperties;
  // Anything but an array counts as no properties. Empty entries are dropped because the callers
  // destructure `name`, which would throw on null.
  return Array.isArray(list) ? list.filter(Boolean) : [];
}

function markReadOnly(properties: BpmnCustomProperty[], isReadOnly: boolean): BpmnCustomProperty[] {
  // Removes every `readOnly` entry, duplicates included, so that ticking the box leaves exactly
  // one, at the end. Unticking leaves none, rather than one with the value `false`. The other
  // properties keep their order.
  const others = properties.filter(({ name }) => name !== 'readOnly');
  return isReadOnly ? [...others, { name: 'readOnly', value: 'true' }] : others;
}
