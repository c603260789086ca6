import type { DialogFormData, DialogItemSize, DialogValidator } from '../../../workbench/dialogs/DialogOptions';

/** What was typed into a JSON field of a dialog; nothing for an empty one. Fails for a text that is no JSON. */
export async function readTypedJson(formData: DialogFormData | undefined, fieldId: string): Promise<unknown> {
  const text = String(formData?.[fieldId] ?? '');
  if (text.trim() === '') return undefined;
  const { default: JSON5 } = await import('json5');
  return JSON5.parse(text);
}

/** Keeps the dialog open until the field is empty or holds JSON. */
export const expectJson = (fieldId: string): DialogValidator => expectValue(fieldId, 'Must be valid JSON', () => true);

/** The same where the engine takes only objects. */
export const expectJsonObject = (fieldId: string): DialogValidator =>
  expectValue(fieldId, 'Must be a valid JSON object', (value) => typeof value === 'object');

/** The field in which a token is typed. */
export const tokenField = { type: 'json', focus: true, size: 'small' as DialogItemSize, hint: 'Example: {"hello": "world"}' } as const;

function expectValue(fieldId: string, errorLabel: string, isExpected: (value: unknown) => boolean): DialogValidator {
  return async ({ wasCancelled, formData }) => {
    const isRight = await readTypedJson(formData, fieldId).then(
      (value) => value === undefined || isExpected(value),
      () => false,
    );
    return wasCancelled || isRight ? { closeDialog: true } : { closeDialog: false, validationErrors: [{ contentId: fieldId, errorLabel }] };
  };
}
