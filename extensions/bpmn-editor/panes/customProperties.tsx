/*
 * Edits the custom properties of an element as rows of name and value, with a blank row at the end
 * for a new one. Names that a command reports as internal are hidden unless a setting shows them.
 * Edits are written to the model by row index, while local state keeps edited rows visible and
 * gives the remaining rows stable keys when one disappears.
 */
import './customProperties.css';
import { useState } from 'react';
import { Checkbox } from '../../../components/forms/Checkbox';
import { FormInput } from '../../../components/forms/FormInput';
import { useEvent } from '../../../components/useEvent';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

const setting = 'bpmn.showInternalCustomProperties';

export const forms = { PropertiesCustomAttributes: CustomProperties } satisfies PaneForms;

/** Those that have a pane of their own are internal, and hidden unless they were edited here since the element was selected. */
function CustomProperties({ quarrow, model, element }: PaneFormProps) {
  const { commands, settings } = quarrow;
  useEvent(settings, 'EVENT_SETTINGS_CHANGED');
  const showsInternal = settings.get<boolean>(setting);
  const internalNames = commands.executeCommand<string[]>('bpmn.customProperties.getInternalPropertiesByBpmnElementType', [element.type]);
  // Without this list, a row would vanish as soon as the user commits an internal name in it.
  const [editedNames, setEditedNames] = useState<string[]>([]);
  const isHidden = (name: string) => !showsInternal && internalNames.includes(name) && !editedNames.includes(name);
  // The blank row comes last, so its index equals the number of stored properties.
  const rows = [...(element.customProperties ?? []), { name: '', value: '' }];
  /** Of rows that were emptied, and with that removed: the others keep their fields, and the focus goes on to the next one. */
  const [goneKeys, setGoneKeys] = useState<number[]>([]);
  // With three properties there are four rows with the keys 0 to 3. When row 1 is emptied, three
  // rows and one gone key again give 0 to 3, of which 0, 2 and 3 remain, so the later rows keep
  // their keys.
  const keys = Array.from({ length: rows.length + goneKeys.length }, (_, key) => key).filter((key) => !goneKeys.includes(key));
  // The index counts hidden rows as well, because they are skipped only while rendering. It
  // therefore fits the position in `element.customProperties`.
  const commit = (index: number, editedName: string, isEmpty: boolean, write: () => void) => {
    setEditedNames([...editedNames, editedName]);
    // The last row is excluded: it is not stored, so leaving it empty removes nothing and its key
    // must stay in use.
    if (isEmpty && index < rows.length - 1) setGoneKeys([...goneKeys, keys[index]!]);
    write();
  };
  return (
    <>
      <div className="custom-properties">
        {rows.map(
          ({ name, value }, index) =>
            !isHidden(name) && (
              <div key={keys[index]} className="custom-properties__row">
                <FormInput
                  className="form-control"
                  isMultiline
                  placeholder="Name"
                  value={name}
                  onCommit={(text) =>
                    commit(index, text.trim(), !text.trim() && !value, () => model.elements.setCustomPropertyName(element.id, index, text))
                  }
                />
                <FormInput
                  className="form-control"
                  isMultiline
                  placeholder="Value"
                  value={value}
                  onCommit={(text) =>
                    commit(index, name, !text.trim() && !name, () => model.elements.setCustomPropertyValue(element.id, index, text))
                  }
                />
              </div>
            ),
        )}
      </div>
      <Checkbox
        quarrow={quarrow}
        label="Show internal custom properties"
        checked={showsInternal}
        onChange={() => settings.set(setting, !showsInternal)}
      />
    </>
  );
}
