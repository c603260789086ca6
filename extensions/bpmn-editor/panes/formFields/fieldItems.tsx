/*
 * Edits the lists that belong to a form field: its choices and its custom properties. FieldItems
 * rewrites all entries at once through changeField, while EnumValues and FieldCustomProperties
 * call a method of the model for the single value that changed. The first two share ItemTable for
 * their layout. Where a whole list is handed to the model, it is read anew with readField first,
 * since the drawn field may be older than the model.
 */
import type { ReactNode } from 'react';
import { OneLineCodeEditor } from '../../../../components/code-editor/OneLineCodeEditor';
import { FormInput } from '../../../../components/forms/FormInput';
import { PaneProperty } from '../../../../components/forms/PaneProperty';
import { generateShortId } from '../../shared/commands/generateShortId';
import type { BpmnCustomProperty } from '../../shared/elements/BpmnElement';
import type { BpmnFormField } from '../../shared/elements/BpmnFormField';
import { RuntimeExpressionsHintLink } from '../../shared/runtimeExpressionsHint';
import { getSearchQuery } from '../shared/getSearchQuery';
import { loadDeclarations } from '../shared/loadDeclarations';
import { changeField, type FieldProps, readField } from './formFieldChanges';

/**
 * The shape is not checked when entries are read, so FieldItems still allows for a missing member.
 */
interface Item {
  key: string;
  value: string;
}

/**
 * The headings differ from the member names: key stands under Value, and value under Label.
 */
const columns = [
  ['key', 'Value'],
  ['value', 'Label'],
] as const;

/** The choices of checkboxes, radio buttons and selects. */
export function FieldItems(props: FieldProps) {
  const { quarrow, editorDocument, field } = props;
  // Applies an edit to the newest entries rather than the drawn ones, so that a change made just
  // before by another editor is not overwritten. A field that is gone is left alone.
  const change = (edit: (entries: Item[]) => Item[]) => {
    const current = readField(props);
    if (current) changeField(props, { entries: edit(getEntries(current)) });
  };
  const declarationFiles = loadDeclarations(quarrow, editorDocument);
  return (
    <ItemTable
      hint={<RuntimeExpressionsHintLink quarrow={quarrow} />}
      onAdd={() => change((entries) => [{ key: `Value_${generateShortId()}`, value: '' }, ...entries])}
      onRemove={(index) => change((entries) => entries.toSpliced(index, 1))}
      rows={getEntries(field).map((entry, index) =>
        columns.map(([member, label]) => (
          <OneLineCodeEditor
            key={member}
            quarrow={quarrow}
            language="javascript"
            className="text-with-expressions"
            treatInterpolationExpression
            htmlAttributes={{ 'aria-label': label }}
            initialValue={String(entry[member] ?? '')}
            declarationFiles={declarationFiles}
            onChange={(text) =>
              change((entries) => entries.map((other, position) => (position === index ? { ...other, [member]: text } : other)))
            }
          />
        )),
      )}
    />
  );
}

export function getEntries({ parsedCustomForm }: BpmnFormField): Item[] {
  // Whatever is not an array, a missing custom form included, counts as no items.
  const entries = parsedCustomForm?.entries;
  return Array.isArray(entries) ? entries : [];
}

/** The choices of a field of type "enum", which have a place of their own in the diagram. */
export function EnumValues({ model, editorDocument, element, field }: FieldProps) {
  const { elements } = model;
  // The methods are taken off their object here, so they are run with call and elements as first
  // argument; without it they would lose their this.
  const write = { key: elements.setEnumValuePropertyKey, value: elements.setEnumValuePropertyValue };
  return (
    <ItemTable
      onAdd={() => elements.addEnumValueToFormField(element.id, field.id)}
      onRemove={(index) => elements.deleteEnumValueFromFormField(element.id, field.id, index)}
      rows={(field.values ?? []).map((item, index) =>
        columns.map(([member]) => (
          <PaneProperty
            key={member}
            type="text"
            className="item-table__field"
            placeholder={member === 'key' ? 'Key' : 'Value'}
            value={item[member]}
            searchQuery={getSearchQuery(editorDocument)}
            onChange={(text) => write[member].call(elements, element.id, field.id, index, text)}
          />
        )),
      )}
    />
  );
}

interface TableProps {
  /** At the head of each column. */
  hint?: ReactNode;
  /** Two fields each. */
  rows: ReactNode[][];
  onAdd(): void;
  onRemove(index: number): void;
}

/**
 * A row has three parts, two fields and the remove button, so the head has an empty span as its
 * third.
 */
function ItemTable({ hint, rows, onAdd, onRemove }: TableProps) {
  return (
    <div className="form-group">
      <div className="form-group__label">
        Items
        <button type="button" className="btn-link" onClick={onAdd}>
          Add item
        </button>
      </div>
      {rows.length > 0 && (
        <div className="item-table">
          {columns.map(([member, label]) => (
            <span key={member} className="item-table__head">
              {label} {hint}
            </span>
          ))}
          <span />
          {rows.map((fields, index) => [
            ...fields,
            <button key="remove" type="button" className="pane-header__icon" title="Remove item" onClick={() => onRemove(index)}>
              <i className="far fa-trash-restore" />
            </button>,
          ])}
        </div>
      )}
    </div>
  );
}

/** Names and values for whoever draws the form. The last row is always free. */
export function FieldCustomProperties(props: FieldProps) {
  const { model, element, field } = props;
  const { elements } = model;
  const write = { name: elements.setUserTaskFormFieldCustomPropertyName, value: elements.setUserTaskFormFieldCustomPropertyValue };
  // The index counts the rows of getRows, with the free one at the end, so text in that row
  // reaches the model like the others. Unchanged text is not written, and neither is anything for
  // a row or a field that no longer exists.
  const commit = (index: number, member: 'name' | 'value', text: string) => {
    const current = readField(props);
    const rows = current ? getRows(current) : [];
    if (rows[index] && rows[index][member] !== text) write[member].call(elements, element.id, field.id, rows, index, text);
  };
  return (
    <div className="form-group">
      <div className="form-group__label">Custom Properties</div>
      <div className="item-table item-table--fixed">
        {getRows(field).map((row, index) =>
          (['name', 'value'] as const).map((member) => (
            <FormInput
              key={`${index}-${member}`}
              className="form-control"
              placeholder={member === 'name' ? 'Name' : 'Value'}
              value={row[member]}
              onCommit={(text) => commit(index, member, text)}
            />
          )),
        )}
      </div>
    </div>
  );
}

/** A new list, since writing changes it. */
function getRows({ parsedCustomForm }: BpmnFormField): BpmnCustomProperty[] {
  const stored = parsedCustomForm?.customProperties;
  // A deep copy: a spread would still share the row objects with the stored field.
  const rows: BpmnCustomProperty[] = Array.isArray(stored) ? structuredClone(stored) : [];
  // A list with the one name "a" gets a second, empty row. A last row whose name is blank counts
  // as the free one, even if it has a value, so the list does not grow.
  return rows.length === 0 || rows.at(-1)!.name?.trim() ? [...rows, { name: '', value: '' }] : rows;
}
