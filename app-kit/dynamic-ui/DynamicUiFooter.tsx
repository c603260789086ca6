/*
 * Draws the buttons that submit the form: one "OK", or two for a confirm field. Those share the
 * field's id as name, so the pressed one gives the answer, "true" or "false".
 */
import { type DynamicUiFormField, parseCustomForm, toText } from './DynamicUiFormField';

interface Props {
  /** The question that the buttons answer. */
  confirmFormField: DynamicUiFormField | null;
}

export function DynamicUiFooter({ confirmFormField }: Props) {
  if (!confirmFormField)
    return (
      <button type="submit" className="app-sdk-button app-sdk-button--continue">
        OK
      </button>
    );
  const { id, customForm } = confirmFormField;
  // Null for missing or unreadable options, which leads to the built-in captions.
  const options = parseCustomForm(customForm);
  return (
    <>
      <button type="submit" name={id} value="true" className="app-sdk-button app-sdk-button--continue">
        {toText(options?.confirmButtonText) || 'Confirm'}
      </button>
      <button type="submit" name={id} value="false" className="app-sdk-button app-sdk-button--decline">
        {toText(options?.declineButtonText) || 'Decline'}
      </button>
    </>
  );
}
