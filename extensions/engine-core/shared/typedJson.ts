import type { DialogFormData, DialogItemSize, DialogValidator } from '../../../workbench/dialogs/DialogOptions';

/** What was typed into a JSON field of a dialog; nothing for an empty one. Fails for a text that is no JSON. */
export async function readTypedJson(formData: DialogFormData | undefined, fieldId: string): Promise<unknown> {
  const text = String(formData?.[fieldId] ?? '');
  if (text.trim() === '') return undefined;
  const { default: JSON5 } = await import('json5');
  return JSON5.parse(text);
}

/** Keeps the dialog open until the field is empty or holds an object. */
export const expectJsonObject =
  (fieldId: string): DialogValidator =>
  async ({ wasCancelled, formData }) => {
    if (wasCancelled || (await isObjectOrEmpty(formData, fieldId))) return { closeDialog: true };
    return { closeDialog: false, validationErrors: [{ contentId: fieldId, errorLabel: 'Must be a valid JSON object' }] };
  };

/** The field in which a token is typed. */
export const tokenField = { type: 'json', focus: true, size: 'small' as DialogItemSize, hint: 'Example: {"hello": "world"}' } as const;

async function isObjectOrEmpty(formData: DialogFormData | undefined, fieldId: string): Promise<boolean> {
  try {
    const value = await readTypedJson(formData, fieldId);
    return value === undefined || typeof value === 'object';
  } catch {
    return false;
  }
}
