/*
 * Queues dialogs and carries each one from opening to its answer. An opened dialog waits until no
 * other is active and then goes to the dialog service, whose events fill the view data that the
 * window draws from. The answer comes back through `submit` or `close` to the callback of the
 * active dialog, which asks the validator. A refusal leaves the dialog active and shows the
 * reason; otherwise it closes, the next one is activated and the promise of `open` resolves.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';
import { writeJson } from '../../base/writeJson';
import type {
  DialogAction,
  DialogContentObject,
  DialogFormData,
  DialogOptions,
  DialogResult,
  DialogValidationResult,
  DialogValidator,
  FileDialogOptions,
  FileDialogType,
  NormalizedDialogOptions,
  QueuedDialog,
} from './DialogOptions';
import type { DialogService, DialogServiceEvents } from './DialogService';

interface DialogEvents extends DialogServiceEvents {
  EVENT_VALIDATED_DIALOG: [result: DialogValidationResult];
}

interface DialogViewData {
  /** The dialog that the window has to draw. */
  dialog: QueuedDialog | null;
  /** Why it did not close at the last answer. */
  validationResult: DialogValidationResult | null;
}

/** Shows dialogs one at a time, in the order in which they were opened. */
export class DialogManager extends AbstractEmitter<DialogEvents> {
  /**
   * Does not hold the active dialog, which is taken out when its turn comes.
   */
  private readonly waitingDialogs: QueuedDialog[] = [];
  /**
   * Answers count only for this dialog, and while it is set no other is opened.
   */
  private activeDialog: QueuedDialog | null = null;
  private viewData: DialogViewData = { dialog: null, validationResult: null };
  private counter = 0;

  constructor(private readonly dialogService: DialogService) {
    super();
    dialogService.on('EVENT_OPEN_DIALOG', (dialog) => {
      // Clears the validation result, so a refusal never shows up in the next dialog.
      this.viewData = { dialog, validationResult: null };
      this.emit('EVENT_OPEN_DIALOG', [dialog]);
    });
    dialogService.on('EVENT_CLOSE_DIALOG', () => {
      this.viewData = { dialog: null, validationResult: null };
      this.emit('EVENT_CLOSE_DIALOG');
    });
  }

  /** Completes when the dialog has closed. A validator is asked at every answer, a cancellation too, whether the dialog may close. */
  async open(options: DialogOptions, validator?: DialogValidator): Promise<DialogResult> {
    const normalizedOptions = this.normalizeDialogOptions(options);
    return new Promise((resolve) => {
      let validated: DialogResult | null = null;
      const answer = async (result: DialogResult) => {
        // Drops answers to a dialog that is no longer active, and further answers while the
        // validator is working. A cancellation still gets through, so a slow validator cannot hold
        // the user.
        if (this.activeDialog !== dialog || (validated && !result.wasCancelled)) return; // a double click is one answer
        // Remembers the answer as an object, so that identity tells below whether it is still the
        // latest one.
        validated = result;
        try {
          const validationResult = validator ? await validator(result) : null;
          if (validated !== result) return; // cancelled meanwhile
          if (validationResult?.closeDialog === false) return this.refuse(validationResult);
        } finally {
          // Lets the user answer again after a refusal or a validator that threw. An overtaken
          // answer must not do this, since the newer one may still be in validation.
          if (validated === result) validated = null;
        }
        // The next waiting dialog is activated before the caller continues, so a dialog that the
        // caller opens then lines up behind it.
        this.closeActiveDialog();
        resolve(result);
      };
      const dialog: QueuedDialog = {
        id: `dialog-${++this.counter}`,
        options: normalizedOptions,
        responseCallbackFn: answer,
      };
      this.waitingDialogs.push(dialog);
      // Does nothing while another dialog is active; closing that one calls it again.
      this.activateNextDialog();
    });
  }

  /** Asks for one line of text; null when the user did not submit it. */
  async prompt(title: string, placeholder = ''): Promise<string | null> {
    const { response, formData } = await this.open({
      title,
      content: { type: 'text_input', id: 'promptValue', placeholder, focus: true },
      actions: [
        { label: 'Cancel', response: 'close', cancel: true },
        { label: 'Submit', response: 'submit', default: true },
      ],
    });
    // Submitting an empty field gives '', which callers can tell from the null of a cancellation.
    return response === 'submit' ? String(formData?.promptValue ?? '') : null;
  }

  /** The chosen paths; null or empty when there are none. */
  async showOpenFile(options: FileDialogOptions = {}): Promise<string[] | null> {
    return (await this.choose('open-file', options)).filenames ?? null;
  }

  async showOpenDirectory(): Promise<string[] | null> {
    return (await this.choose('open-directory')).filenames ?? null;
  }

  async showSaveFile(options: FileDialogOptions = {}): Promise<string | null> {
    return (await this.choose('save-file', options)).filename ?? null;
  }

  submit(response: string, formData: DialogFormData): void {
    // Answering is only valid while a dialog is active.
    assertNotNull(this.activeDialog, 'activeDialog');
    void this.activeDialog.responseCallbackFn({ wasCancelled: false, response, formData });
  }

  close(): void {
    assertNotNull(this.activeDialog, 'activeDialog');
    void this.activeDialog.responseCallbackFn({ wasCancelled: true });
  }

  isActive(): boolean {
    return this.activeDialog !== null;
  }

  getViewData(): DialogViewData {
    return this.viewData;
  }

  normalizeDialogOptions(options: DialogOptions): NormalizedDialogOptions {
    switch (options.type) {
      case 'open-file':
      case 'open-directory':
      case 'save-file':
        return options;
      case 'message-box':
        // Only content and actions are taken over here, whereas a custom dialog keeps its other
        // options too.
        return { type: 'message-box', content: normalizeContent(options.content), actions: normalizeActions(options.actions) };
      case 'custom':
      // Options without a type count as custom.
      case null:
      case undefined:
        return { ...options, type: 'custom', content: normalizeContent(options.content), actions: normalizeActions(options.actions) };
      default:
        throw new Error(`Could not normalize DialogOptions: ${writeJson(options)}`);
    }
  }

  private async choose(type: FileDialogType, options: FileDialogOptions = {}): Promise<DialogFormData> {
    const dialogResult = await this.open({ ...options, type });
    // A file dialog has to answer with form data even when nothing was chosen, because the paths
    // are read from it.
    assertNotNull(dialogResult.formData, 'dialogResult.formData');
    return dialogResult.formData;
  }

  private refuse(validationResult: DialogValidationResult): void {
    // The dialog stays in the view data, so the window can draw the reason beside it.
    this.viewData = { ...this.viewData, validationResult };
    this.emit('EVENT_VALIDATED_DIALOG', [validationResult]);
  }

  private closeActiveDialog(): void {
    // Must come first, since `activateNextDialog` returns early while a dialog is active.
    this.activeDialog = null;
    // Has to precede the next opening: the service's close event empties the view data and would
    // otherwise wipe out the new dialog.
    this.dialogService.close();
    this.activateNextDialog();
  }

  private activateNextDialog(): void {
    if (this.activeDialog) return;
    this.activeDialog = this.waitingDialogs.shift() ?? null;
    if (this.activeDialog) this.dialogService.open(this.activeDialog);
  }
}

function normalizeContent(content: (DialogContentObject | string)[] | DialogContentObject | string = []): DialogContentObject[] {
  // A single entry and a list are treated alike: 'Hi' gives one markdown entry with that text, and
  // undefined gives an empty list.
  return [content].flat().map((item) => (typeof item === 'string' ? { type: 'markdown', text: item } : item));
}

function normalizeActions(actions: (DialogAction | string)[] = []): DialogAction[] {
  // 'save' becomes the response 'save' with the label "Save"; action objects are kept unchanged.
  return actions.map((action) =>
    typeof action === 'string' ? { response: action, label: action.charAt(0).toUpperCase() + action.slice(1) } : action,
  );
}
