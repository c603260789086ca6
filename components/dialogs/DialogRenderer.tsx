/*
 * Draws a dialog from its options, as a form of content items with a button for each action, and
 * hands the answer to a callback. Buttons, links, the close button and Enter all lead to respond,
 * which reads the values from the form's elements at that moment and not from React state. The
 * owner can refuse an answer by passing a validationResult, whose errors go down to the fields.
 * Choices in top-level selects are also written back into the content, from which other texts are
 * calculated.
 */
import './dialogs.css';
import { type FormEvent, useEffect, useRef, useState } from 'react';
import {
  type DialogAction,
  type DialogContentObject,
  type DialogFormData,
  type DialogResult,
  type DialogValidationResult,
  dialogCancelledByUser,
  type NormalizedDialogOptions,
} from '../../workbench/dialogs/DialogOptions';
import type { IconComponent } from '../../workbench/icons/IconMediator';
import { getActionLabel } from '../getActionLabel';
import { DialogFrame } from './DialogFrame';
import { DialogItem } from './DialogItem';

export interface DialogRendererProps {
  options: NormalizedDialogOptions;
  /** Gets every answer; the first one given holds, so that each dialog needs a renderer of its own. */
  responseCallback?(result: DialogResult): void | Promise<void>;
  iconComponent: IconComponent;
  /** No field and no button takes the focus by itself. */
  noFocus?: boolean;
  validationResult?: DialogValidationResult;
}

type FormDialogOptions = Extract<NormalizedDialogOptions, { type: 'custom' | 'message-box' }>;

/** A dialog that is made of content items and answers with what the user has entered. */
export function DialogRenderer({ options, ...props }: DialogRendererProps) {
  if (options.type !== 'custom' && options.type !== 'message-box')
    throw new Error(`The renderer does not support rendering this dialog type: ${options.type}`);
  if (!Array.isArray(options.content))
    throw new Error('Unexpected error: `content` is formatted wrong (should be an array of DialogContentObjects)');
  return <FormDialog options={options} {...props} />;
}

function FormDialog({
  options,
  responseCallback,
  iconComponent,
  noFocus = false,
  validationResult,
}: DialogRendererProps & { options: FormDialogOptions }) {
  const { title, className, hideCloseButton } = options.type === 'custom' ? options : {};
  const { actions } = options;
  // The initialiser has to be a function: given the callback itself, useState would call it and
  // keep its result. Callbacks from later renders are ignored.
  const [answer] = useState(() => responseCallback ?? logAnswer);
  const [content, setContent] = useContent(options);
  const form = useRef<HTMLFormElement>(null);
  const isArmed = useArmed();
  // The response whose answer is still being awaited; the button that has it is marked busy.
  const [checkedResponse, setCheckedResponse] = useState<string | null>(null);

  const respond = async (response: string) => {
    // Leaves before the form is read, so this answer has no response and no formData. An action
    // marked `cancel` goes the long way and sends both, with wasCancelled set to true.
    if (response === dialogCancelledByUser) return answer({ wasCancelled: true });
    if (typeof response !== 'string')
      throw new Error(`Unexpected value: \`response\` was expected to be a string, got: ${JSON.stringify(response)}`);
    const action = actions.find((candidate) => candidate.response === response);
    setCheckedResponse(response);
    try {
      // The form is read before the wait begins, so what is typed while the callback runs is not
      // in this answer.
      await answer({ wasCancelled: action?.cancel === true, response, formData: readForm(form.current!) });
    } finally {
      // Runs after a failure too, or the button would stay busy; the error itself still goes on to
      // the caller.
      setCheckedResponse(null);
    }
  };
  const onSubmit = (event: FormEvent) => {
    // Without this the browser would submit the form itself and load a page.
    event.preventDefault();
    const defaultAction = actions.find((action) => action.default);
    if (!defaultAction) console.warn('Unexpected: form was submitted, but `defaultResponse` is null');
    else if (isArmed.current) void respond(defaultAction.response);
  };
  // The index counts top-level items, the same ones that are mapped below. The array and the
  // chosen item are made anew, since React would not notice a change in place.
  const changeSelect = (index: number, value: string) =>
    setContent(content.map((item, position) => (position === index && item.type === 'select' ? { ...item, value } : item)));

  // The list is passed on as it came: DialogField takes a different array for a new refusal, so a
  // copy made on each render would tie the error to the newest text and keep it visible.
  const errors = validationResult?.closeDialog === false ? (validationResult.validationErrors ?? []) : [];
  // Rows are opened up here, so that a field inside one can also claim the focus before the
  // default button does.
  const items = content.flatMap((item) => (item.type === 'row' ? item.fields : item));
  const buttonTakesFocus = !noFocus && !items.some((item) => 'focus' in item && item.focus);
  return (
    <DialogFrame
      title={title}
      className={className}
      close={hideCloseButton ? undefined : () => respond(dialogCancelledByUser)}
      footer={
        actions.length > 0 &&
        actions.map((action) => (
          <button
            key={action.response}
            type="button"
            className={getButtonClass(action)}
            // biome-ignore lint/a11y/noAutofocus: Enter gives the usual answer
            autoFocus={action.default && buttonTakesFocus}
            aria-busy={action.response === checkedResponse}
            onClick={() => respond(action.response)}
          >
            {getActionLabel(action.label, action.response)}
          </button>
        ))
      }
    >
      <form
        ref={form}
        onSubmit={onSubmit}
        onKeyDownCapture={(event) => {
          isArmed.current ||= !event.repeat; // this press began here: in a busy window it may come before the timer
          if (event.key !== 'Enter' || !(event.ctrlKey || event.metaKey)) return;
          event.preventDefault();
          event.stopPropagation(); // a field of several lines would add one
          // Fires the submit event and so passes through onSubmit with its check; form.submit()
          // would skip both.
          event.currentTarget.requestSubmit();
        }}
      >
        {/* without it Enter does nothing in a form of several fields */}
        <button type="submit" hidden />
        {content.map((item, index) => (
          <DialogItem
            key={index}
            item={item}
            content={content}
            errors={errors}
            noFocus={noFocus}
            Icon={iconComponent}
            respond={respond}
            onSelect={(value) => changeSelect(index, value)}
          />
        ))}
      </form>
    </DialogFrame>
  );
}

/** The items as the user's choices have changed them; a message keeps those that it came with. */
function useContent(options: FormDialogOptions): [DialogContentObject[], (content: DialogContentObject[]) => void] {
  const [content, setContent] = useState(options.content);
  const [shownOptions, setShownOptions] = useState(options);
  // Setting state while rendering makes React start again before it draws the children, so new
  // custom options never appear with the old content. For a message box only the remembered
  // options move on.
  if (options !== shownOptions) {
    setShownOptions(options);
    if (options.type === 'custom') setContent(options.content);
  }
  return [content, setContent];
}

/** False during the key press that has opened the dialog. */
function useArmed() {
  // A ref and not state: handlers read the value of the moment, and arming the form needs no new
  // render.
  const isArmed = useRef(false);
  useEffect(() => {
    const timer = setTimeout(() => {
      isArmed.current = true;
    }, 1);
    return () => clearTimeout(timer);
  }, []);
  return isArmed;
}

function readForm(form: HTMLFormElement): DialogFormData {
  // Controls without a name are left out, as the answer would have no key for them.
  const fields = [...form.querySelectorAll<HTMLInputElement>('input, select, textarea')].filter(({ name }) => name);
  // A checkbox gives a boolean and the other controls a string, such as `{ keep: true, title: 'A'
  // }`. If two controls share a name, the later one in the document wins.
  return Object.fromEntries(fields.map(({ name, type, checked, value }) => [name, type === 'checkbox' ? checked : value]));
}

/**
 * A default action that is dangerous gets `btn dialog-btn--primary dialog-btn--dangerous`; a plain
 * cancel action gets `btn` alone, and one with no marks gets the secondary look.
 */
function getButtonClass({ default: isDefault, cancel, dangerous }: DialogAction): string {
  const classNames = [
    'btn',
    isDefault && 'dialog-btn--primary',
    dangerous && 'dialog-btn--dangerous',
    !isDefault && !cancel && 'dialog-btn--secondary',
  ];
  return classNames.filter(Boolean).join(' ');
}

const logAnswer = (result: DialogResult) => console.log('DialogRenderer: No responseCallback for action ', result);
