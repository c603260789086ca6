/*
 * Draws one form field as a header that opens and closes a body with its settings. The header sums
 * up the field: its badge, a note when something else should replace it, and a warning when it
 * needs items but has none. The body has the ID, the type and the custom properties, and between
 * them the controls that fieldTypes lists for the type. Changes go to the model through
 * changeField and changeType, while the parent holds the open state.
 */
import type { KeyboardEvent, MouseEvent } from 'react';
import { PaneProperty } from '../../../../components/forms/PaneProperty';
import type { SelectOption } from '../../../../components/forms/SelectPaneProperty';
import { openContextMenu } from '../../../../components/menus/openMenu';
import { type BpmnFormField, FormFieldType as Type } from '../../shared/elements/BpmnFormField';
import { createUniqueIdValidators } from '../../shared/uniqueIdValidators';
import { getSearchQuery } from '../shared/getSearchQuery';
import { fieldControls } from './fieldControls';
import { FieldCustomProperties, getEntries } from './fieldItems';
import { fieldTypes, getFieldType } from './fieldTypes';
import { changeField, changeType, type FieldProps } from './formFieldChanges';

interface Props extends FieldProps {
  index: number;
  isOpen: boolean;
  onToggle(): void;
}

/** A field in the list; open, it shows all that can be set. */
export function FormFieldEditor({ isNew, isOpen, index, onToggle, ...props }: Props & { isNew: boolean }) {
  // showElement is the same function at each draw, so React calls it when the element is attached
  // and not again at later draws; an inline function would scroll to the field at each draw.
  return (
    <div ref={isNew ? showElement : undefined} className={isOpen ? 'form-field form-field--open' : 'form-field'}>
      <FieldHeader {...props} isOpen={isOpen} index={index} onToggle={onToggle} />
      {isOpen && <FieldBody {...props} />}
    </div>
  );
}

/** The fields above may be open and long. */
const showElement = (element: Element | null) => element?.scrollIntoView({ block: 'nearest' });

function FieldHeader({ model, element, field, index, isOpen, onToggle }: Props) {
  const openMenu = (event: MouseEvent) => openContextMenu(event, 'bpmn/userTask/formField', [model, element.id, field.id, index]);
  const onKeyDown = (event: KeyboardEvent) => {
    // Keys pressed on the menu button inside bubble up to here. Without the target check, Enter on
    // that button would toggle the field, and preventDefault would keep its own click from
    // happening.
    if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
    // Space would otherwise scroll the pane.
    event.preventDefault();
    onToggle();
  };
  const replacement = getReplacement(field);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a button can't hold another one
    <div
      className="form-field__header"
      role="button"
      tabIndex={0}
      aria-expanded={isOpen}
      onClick={onToggle}
      onKeyDown={onKeyDown}
      onContextMenu={openMenu}
    >
      <span className="form-field__badge">
        <span className="form-field__type">{getFieldType(field.type).badge}</span>
        <i className={`form-field__twistie fal fa-chevron-${isOpen ? 'up' : 'down'}`} />
      </span>
      <span className="pane-item__label">
        {field.id}
        {field.label && <span className="pane-item__sublabel">{field.label}</span>}
        {replacement && <span className="pane-item__sublabel form-field__note">Deprecated. Use '{replacement}' instead.</span>}
      </span>
      {isMissingItems(field) ? (
        <i className="far fa-exclamation-triangle pane-item__options-icon pane-item__options-icon--warning" title="Missing items" />
      ) : (
        <i className="far fa-check pane-item__options-icon" />
      )}
      <button type="button" className="pane-header__icon" title="More options" onClick={openMenu}>
        <i className="mdi mdi-dots-vertical" />
      </button>
    </div>
  );
}

/**
 * In the order of fieldTypes. Deprecated types stay in the list, so a field that has one shows its
 * own type and doesn't fall back to Custom.
 */
const typeOptions = Object.entries(fieldTypes).map(([value, { label }]): SelectOption => ({ value, label }));

function FieldBody(props: FieldProps) {
  const { model, editorDocument, element, field } = props;
  return (
    <div className="form-field__body">
      <PaneProperty
        type="text"
        label="ID"
        value={field.id}
        searchQuery={getSearchQuery(editorDocument)}
        onValidate={createUniqueIdValidators(field.id, () => model.elements.getFormFieldIds(element.id))}
        onChange={(id) => changeField(props, { id })}
      />
      <PaneProperty
        type="select"
        label="Type"
        options={typeOptions}
        value={typeOptions.find(({ value }) => value === field.type) ?? typeOptions.find(({ value }) => value === Type.Custom)}
        formatOptionLabel={formatType}
        onChange={(option) => changeType(props, (option as SelectOption).value)}
      />
      {getFieldType(field.type).controls.map((name) => {
        // The key is the control's name, so a control that both the old and the new type have,
        // such as label, keeps its state when the type changes.
        const Control = fieldControls[name];
        return <Control key={name} {...props} />;
      })}
      <FieldCustomProperties {...props} />
    </div>
  );
}

function formatType({ value, label }: SelectOption) {
  if (!getFieldType(value).isDeprecated) return label;
  return (
    <span className="property-suggestion">
      {label}
      <span className="property-suggestion__sublabel">
        <i className="far fa-exclamation-triangle" />
        {'\u00a0Deprecated'}
      </span>
    </span>
  );
}

/** What to take instead of a field that is out of use. */
function getReplacement({ type, parsedCustomForm }: BpmnFormField): string | null {
  const { displayAs, multiline } = parsedCustomForm ?? {};
  if (type === Type.Text) return multiline === 'true' ? 'Textarea' : null;
  // An enum without displayAs counts as a dropdown, so the answer is 'select' for it as for any
  // unknown value.
  if (type === Type.Enum) return displayAs === 'radio' || displayAs === 'checkbox' ? displayAs : 'select';
  if (type === Type.TruthValue) return 'Checkbox';
  return type === Type.Integer ? 'Number' : null;
}

function isMissingItems(field: BpmnFormField): boolean {
  // Enum fields keep their choices in values, the others in the entries of the parsed custom form.
  if (field.type === Type.Enum) return !field.values?.length;
  // Types without the items control, such as Date, are never reported; a Radio with no entries is.
  return getFieldType(field.type).controls.includes('items') && getEntries(field).length === 0;
}
