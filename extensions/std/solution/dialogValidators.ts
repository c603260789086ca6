/*
 * Builds the validator of a dialog from small checks of its form data. Each check answers either
 * that the dialog may close or with errors tied to the id of a field. The combined validator
 * awaits them one after the other and closes the dialog when none has reported an error.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import {
  type DialogFormData,
  DialogResponse,
  type DialogValidationResult,
  type DialogValidator,
} from '../../../workbench/dialogs/DialogOptions';

type FieldValidator = (formData: DialogFormData) => DialogValidationResult | Promise<DialogValidationResult>;

export const fieldError = (contentId: string, errorLabel: string): DialogValidationResult => ({
  closeDialog: false,
  validationErrors: [{ contentId, errorLabel }],
});

export function createFieldValidator(
  contentId: string,
  errorLabel: string,
  check: (value: unknown) => boolean | Promise<boolean>,
): FieldValidator {
  return async (formData) => {
    // Kept as `unknown` so that a wrong answer is noticed at run time: a string such as `yes`
    // throws instead of counting as valid.
    const isValid: unknown = await check(formData[contentId]);
    if (isValid === true) return { closeDialog: true };
    if (isValid === false) return fieldError(contentId, errorLabel);
    throw new Error(`Unexpected value: Validation function was supposed to return true or false, got: ${isValid}`);
  };
}

/** Shows the errors of all fields together. Whoever cancels is not asked for valid fields. */
export function combineDialogValidators(...validators: FieldValidator[]): DialogValidator {
  return async ({ response, formData }) => {
    if (response !== DialogResponse.Submit) return { closeDialog: true };
    assertNotNull(formData, 'formData');
    const validationErrors = [];
    // An error does not stop the loop, so later checks must cope with values that earlier ones
    // refused. Two errors for one field are both passed on, in the order of the validators.
    for (const validate of validators) {
      const result = await validate(formData);
      if (result.closeDialog === false) validationErrors.push(...result.validationErrors);
    }
    return validationErrors.length > 0 ? { closeDialog: false, validationErrors } : { closeDialog: true };
  };
}
