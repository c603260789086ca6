import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { Halvek } from '../../../workbench/Halvek';
import type { LocalStorageItem } from '../../../workbench/storage/LocalStorageItem';

interface StoredForm {
  /** What was entered last, by field id; an empty text for a field that was emptied. */
  state: Record<string, unknown>;
  /** Milliseconds of the last change. */
  date: number;
}

const namePrefix = 'TaskViewer-FormState-';
const maximumAge = 30 * 24 * 60 * 60 * 1000;

/** Passwords are never stored: they last as long as the window, so that they survive a look into another tab. */
const passwords = new Map<string, Record<string, unknown>>();

/** What was entered into the form of one execution of a user task and is not sent yet. */
export class FormDraft {
  private readonly slot: LocalStorageItem;
  private readonly passwordIds: unknown[];
  private isCleared = false;

  constructor(halvek: Halvek, { processInstanceId, flowNodeInstanceId, userTaskConfig }: FlowNodeInstance) {
    this.slot = halvek.getLocalStorage(`${namePrefix}${processInstanceId}-${flowNodeInstanceId}`);
    this.passwordIds = (userTaskConfig?.formFields ?? []).filter(({ type }) => type === 'password').map(({ id }) => id);
  }

  load(): Record<string, unknown> {
    return { ...this.slot.load<StoredForm>()?.state, ...passwords.get(this.slot.name) };
  }

  /** Another tab of the task may have stored its other fields meanwhile. */
  keep(fieldId: string, value: unknown): void {
    if (this.isCleared) return;
    if (this.passwordIds.includes(fieldId)) {
      passwords.set(this.slot.name, { ...passwords.get(this.slot.name), [fieldId]: value });
      return;
    }
    const form: StoredForm = { state: { ...this.slot.load<StoredForm>()?.state, [fieldId]: value }, date: Date.now() };
    this.slot.save(form);
  }

  /** For good: the last edit may be reported after its form was sent. */
  clear(): void {
    this.isCleared = true;
    this.slot.clear();
    passwords.delete(this.slot.name);
  }
}

/** Forgets the forms that nobody has touched for 30 days. One that can't be read is of no use to anybody. */
export function purgeFormDrafts(halvek: Halvek): void {
  for (const name of halvek.findLocalStorageNames(namePrefix)) {
    const slot = halvek.getLocalStorage(name);
    const { date = 0 } = slot.load<StoredForm>() ?? {};
    if (Date.now() - date >= maximumAge) slot.clear();
  }
}
