/*
 * Reads and writes custom properties and form fields by element id. Each read casts the element
 * anew from the registry, so no record is kept between calls. Each write becomes a command
 * descriptor that `execute` puts on the modeler's command stack, which is what makes it undoable.
 * Several writers first compare with the current record, so that a value which stays the same
 * leaves no command behind. Form fields are reached through a check that the element is a user
 * task.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import type { BpmnModelerComponentAdapter } from '../modeler/BpmnModelerComponentAdapter';
import { type BpmnCommandDescriptor, BpmnCommandFactory as commands } from '../shared/commands/BpmnCommandFactory';
import { assertElementKind } from '../shared/elements/assertElementKind';
import type { BpmnCustomProperty, BpmnElement } from '../shared/elements/BpmnElement';
import { BpmnElementKind } from '../shared/elements/BpmnElementKind';
import { type BpmnFormField, FormFieldType } from '../shared/elements/BpmnFormField';
import { castElement } from '../shared/elements/castElement';
import { buildConfiguration, type FormFieldChanges } from './FormFieldChanges';

interface ElementAccessEvents {
  EVENT_BPMN_ELEMENT_ID_UPDATED: [previousId: string, id: string];
  EVENT_BPMN_FORM_FIELD_ID_UPDATED: [userTaskId: string, previousId: string, id: string];
  EVENT_BPMN_ELEMENT_PROPERTY_UPDATED: [property: string, value: unknown, previousValue: unknown];
}

/** What elements carry besides the standard's own properties: custom properties, and the form of a user task. */
export abstract class ElementExtensionAccess extends AbstractEmitter<ElementAccessEvents> {
  constructor(protected readonly adapter: BpmnModelerComponentAdapter) {
    super();
  }

  getById(elementId: string): BpmnElement | null {
    const element = this.findElement(elementId);
    return element ? castElement(element) : null;
  }

  // Of several custom properties with one name the first counts.

  getCustomProperties(elementId: string): BpmnCustomProperty[] | null {
    // Null both for an unknown id and for an element without such a list.
    return this.getById(elementId)?.customProperties ?? null;
  }

  /** Without a value there is no such property. Numbers and truth values are stored as texts. */
  setCustomProperty(elementId: string, name: string, value: boolean | number | string | null | undefined): void {
    // Only null and undefined become the empty text: `false` is stored as "false" and 0 as "0".
    const text = String(value ?? '');
    const properties = this.getCustomProperties(elementId) ?? [];
    const index = properties.findIndex((property) => property.name === name);
    if (index < 0 && text) this.addCustomProperty(elementId, name, text);
    // An empty text for an existing property comes through here as well, and the last argument
    // asks for its removal. A property that already has this text is left alone.
    if (index >= 0 && properties[index]!.value !== text) this.updateCustomProperty(elementId, index, { name, value: text }, true);
  }

  addCustomProperty(elementId: string, name = '', value = ''): void {
    this.execute(commands.createCustomProperty(this.getElement(elementId), { name, value }));
  }

  deleteCustomProperty(elementId: string, index: number): void {
    this.execute(commands.deleteCustomProperty(this.getElement(elementId), index));
  }

  deleteCustomFormProperty(userTaskId: string, name: string): void {
    const { customProperties } = this.getUserTask(userTaskId);
    // Without a list the index is -1 too, so a missing property is passed over in silence. An
    // element that is no user task is refused before that.
    const index = customProperties?.findIndex((property) => property.name === name) ?? -1;
    if (index >= 0) this.deleteCustomProperty(userTaskId, index);
  }

  /** For a table with an empty row at its end: the index behind the last property adds one. */
  setCustomPropertyName(elementId: string, index: number, name: string): void {
    this.setCustomPropertyRow(elementId, index, { name: name.trim() });
  }

  setCustomPropertyValue(elementId: string, index: number, value: string): void {
    this.setCustomPropertyRow(elementId, index, { value: value.trim() });
  }

  /**
   * Both table columns end here. An existing row is updated, or deleted once name and value are
   * both empty; a row that doesn't exist yet is added as soon as one of them has a text.
   */
  private setCustomPropertyRow(elementId: string, index: number, change: Partial<BpmnCustomProperty>): void {
    const current = this.getCustomProperties(elementId)?.[index];
    // Later spreads win: the row `{ name: 'a', value: '1' }` with the change `{ value: '2' }`
    // gives a and 2, and a missing row starts with two empty texts.
    const { name, value } = { name: '', value: '', ...current, ...change };
    // An existing row must differ, and a new one must hold something, before a command is worth
    // running.
    if (current ? current.name === name && current.value === value : !name && !value) return;
    if (!current) this.addCustomProperty(elementId, name, value);
    else if (!name && !value) this.deleteCustomProperty(elementId, index);
    else this.updateCustomProperty(elementId, index, { name, value }, false);
  }

  /**
   * `setCustomProperty` passes true for the flag, since there an empty value means no property.
   * The table passes false, so that a row with a name keeps its place while its value is empty.
   */
  private updateCustomProperty(elementId: string, index: number, property: BpmnCustomProperty, removeOnEmptyValue: boolean): void {
    this.execute(commands.updateCustomProperty(this.getElement(elementId), index, property, removeOnEmptyValue));
  }

  /**
   * Answers an empty list for an unknown id or an element without a form, where `getUserTask`
   * would insist on a user task.
   */
  getFormFieldIds(userTaskId: string): string[] {
    const task = this.getById(userTaskId) as { formFields?: BpmnFormField[] } | null;
    return task?.formFields?.map(({ id }) => id) ?? [];
  }

  /** It stands behind the field at the index, or at the end. Answers its id: that of the copied field, unless the task has one with it. */
  addUserTaskFormField(userTaskId: string, index?: number, copiedField?: Partial<BpmnFormField>): string {
    // Called for its check alone, so that another kind of element is refused before a command is
    // built.
    this.getUserTask(userTaskId);
    const descriptor = commands.addUserTaskFormField(this.getElement(userTaskId), index, copiedField);
    this.execute(descriptor);
    // Read from the same context object that the command was run with.
    return (descriptor.context as { newFormFieldId: string }).newFormFieldId;
  }

  deleteUserTaskFormField(userTaskId: string, formFieldId: string): void {
    // A field that is already gone is no error here, unlike in `setUserTaskFormFieldProperty`.
    if (this.findFormField(userTaskId, formFieldId))
      this.execute(commands.deleteUserTaskFormField(this.getElement(userTaskId), formFieldId));
  }

  moveUserTaskFormField(userTaskId: string, formFieldId: string, direction: 'down' | 'up'): void {
    const { formFields = [] } = this.getUserTask(userTaskId);
    // `at(0)` is the first field and `at(-1)` the last one: a field that already stands at the end
    // it should move towards gives no command.
    if (formFields.at(direction === 'up' ? 0 : -1)?.id !== formFieldId)
      this.execute(commands.moveUserTaskFormField(this.getElement(userTaskId), formFieldId, direction));
  }

  setUserTaskFormFieldProperty(userTaskId: string, formFieldId: string, changes: FormFieldChanges): void {
    const field = this.findFormField(userTaskId, formFieldId);
    if (!field) throw new Error(`No form field found with ID ${formFieldId} on UserTaskID ${userTaskId}`);
    // Absent changes have to be dropped first, as an undefined `label` would otherwise overwrite
    // the field's own in the spread. An empty text does get through and clears the value.
    const { id, label, type, defaultValue } = { ...field, ...withoutAbsent(changes) };
    const customForm = buildConfiguration(field, changes);
    const after = [id, label, type, defaultValue, customForm];
    const before = [field.id, field.label, field.type, field.defaultValue, field.customForm];
    // A missing value and an empty text count as the same, so clearing a label that was never set
    // runs no command.
    if (after.every((value, index) => (value || '') === (before[index] || ''))) return;
    // The command gets all values, the unchanged ones included, and finds the field by its
    // previous id even when `id` is a new one.
    this.execute(commands.updateUserTaskFormField(this.getElement(userTaskId), formFieldId, id, label, type, defaultValue, customForm));
  }

  /** Changes the rows that are shown, too: naming the last one adds an empty row, and one that was emptied goes. */
  setUserTaskFormFieldCustomPropertyName(
    userTaskId: string,
    formFieldId: string,
    rows: BpmnCustomProperty[],
    index: number,
    name: string,
  ): void {
    // The caller's own array is changed, so `rows` must be the one that is displayed, and `index`
    // must exist in it.
    rows[index]!.name = name;
    // Has to come before storing: the named row is then no longer the last. A name of blanks only
    // adds no row.
    if (index === rows.length - 1 && name.trim()) rows.push({ name: '', value: '' });
    this.storeFormFieldRows(userTaskId, formFieldId, rows, index);
  }

  setUserTaskFormFieldCustomPropertyValue(
    userTaskId: string,
    formFieldId: string,
    rows: BpmnCustomProperty[],
    index: number,
    value: string,
  ): void {
    rows[index]!.value = value;
    this.storeFormFieldRows(userTaskId, formFieldId, rows, index);
  }

  private storeFormFieldRows(userTaskId: string, formFieldId: string, rows: BpmnCustomProperty[], index: number): void {
    const { name, value } = rows[index]!;
    // The last row stays even when it is empty, as the place for the next entry. Of three rows, an
    // emptied one at index 1 goes, but one at index 2 remains.
    if (!name && !value && index < rows.length - 1) rows.splice(index, 1);
    // The whole list is handed over, not just the changed row. If its JSON equals what the field
    // already holds, no command runs.
    this.setUserTaskFormFieldProperty(userTaskId, formFieldId, { customProperties: [...rows] });
  }

  // Of a choice the key is stored and the value shown.

  addEnumValueToFormField(userTaskId: string, formFieldId: string, initialValue?: { key?: string; value?: string }): void {
    this.getUserTask(userTaskId);
    this.execute(commands.addEnumValueToFormField(this.getElement(userTaskId), formFieldId, initialValue));
  }

  deleteEnumValueFromFormField(userTaskId: string, formFieldId: string, index: number): void {
    this.getUserTask(userTaskId);
    this.execute(commands.deleteEnumValueFromFormField(this.getElement(userTaskId), formFieldId, index));
  }

  setEnumValuePropertyKey(userTaskId: string, formFieldId: string, index: number, key: string): void {
    this.setEnumValue(userTaskId, formFieldId, index, { key: key.trim() });
  }

  setEnumValuePropertyValue(userTaskId: string, formFieldId: string, index: number, value: string): void {
    this.setEnumValue(userTaskId, formFieldId, index, { value: value.trim() });
  }

  /**
   * An unknown field or index is ignored, whereas a field of another type than a choice fails the
   * assertion.
   */
  private setEnumValue(userTaskId: string, formFieldId: string, index: number, change: { key?: string; value?: string }): void {
    const field = this.findFormField(userTaskId, formFieldId);
    if (!field) return;
    assertElementKind(field, FormFieldType.Enum);
    const current = field.values?.[index];
    if (!current) return;
    // Key and value are edited separately, so the one that isn't in `change` is taken over from
    // the current entry.
    const value = { ...current, ...change };
    if ((value.key ?? '') === (current.key ?? '') && (value.value ?? '') === (current.value ?? '')) return;
    this.execute(commands.updateEnumValue(this.getElement(userTaskId), formFieldId, index, value));
  }

  private findFormField(userTaskId: string, formFieldId: string): BpmnFormField | undefined {
    return this.getUserTask(userTaskId).formFields?.find(({ id }) => id === formFieldId);
  }

  /**
   * The assertion also narrows the type of the record, which lets callers read `formFields` and
   * `customProperties` without a cast.
   */
  private getUserTask(elementId: string) {
    const task = this.getById(elementId);
    assertElementKind(task, BpmnElementKind.UserTask);
    return task;
  }

  protected findElement(elementId: string): Element | undefined {
    return this.adapter.getElementRegistry().get(elementId) as Element | undefined;
  }

  /**
   * Subclasses send their commands through here as well, which keeps all of them on one stack.
   */
  protected execute({ cmd, context }: BpmnCommandDescriptor): void {
    this.adapter.getCommandStack().execute(cmd, context);
  }

  /**
   * For writers, which need an element to build a command for; `findElement` answers undefined
   * instead.
   */
  private getElement(elementId: string): Element {
    const element = this.findElement(elementId);
    if (!element) throw new Error(`The diagram holds no element with the id '${elementId}'.`);
    return element;
  }
}

/**
 * Empty texts, zero and false stay in: `{ label: '', type: undefined }` becomes `{ label: '' }`.
 */
const withoutAbsent = <Changes extends object>(changes: Changes): Partial<Changes> =>
  Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined && value !== null)) as Partial<Changes>;
