/** The responses of most dialogs. */
export enum DialogResponse {
  Submit = 'submit',
  Cancel = 'cancel',
}

/** What the renderer's close button answers, as a cancellation. */
export const dialogCancelledByUser = 'dialog_cancelled_by_user';

/** Calculated from the other items: first without a current value, then again whenever the list changes. */
export type DerivedText = (content: DialogContentObject[], currentValue?: string) => string;

export type DialogItemSize = 'medium' | 'small' | 'tall';

export interface DialogSelectEntry {
  value: string;
  label: string;
  /** Shown by a compact select while it is closed. */
  shortLabel?: string;
}

export interface DialogTextInput {
  type: 'text_input';
  id: string;
  label?: string;
  value?: string | DerivedText;
  placeholder?: string;
  readonly?: boolean;
  focus?: boolean;
  multiline?: boolean;
  defaultSelection?: { startIndex: number; endIndex: number };
  hint?: string;
}

export interface DialogSelect {
  type: 'select';
  id: string;
  label?: string;
  value?: string;
  entries: DialogSelectEntry[];
  compact?: boolean;
  hint?: string;
}

interface DialogCodeFields {
  id: string;
  label?: string;
  size?: DialogItemSize;
  readOnly?: boolean;
  focus?: boolean;
  /** Default: "json". */
  language?: string;
  hint?: string;
}

/** One item of a dialog's content. Inputs report their value under their id. */
export type DialogContentObject =
  | { type: 'text'; text: string }
  | { type: 'markdown'; text: string }
  | { type: 'section'; text: string }
  | { type: 'divider' }
  | { type: 'checkbox'; id: string; label?: string; checked?: boolean }
  | DialogSelect
  | DialogTextInput
  | { type: 'row'; fields: (DialogSelect | DialogTextInput)[] }
  | (DialogCodeFields & { type: 'json'; value?: string | DerivedText })
  | (DialogCodeFields & { type: 'diff'; beforeValue?: string | DerivedText; afterValue?: string | DerivedText })
  | { type: 'markdown_container'; id?: string; text: string | DerivedText; size?: DialogItemSize }
  | { type: 'response_link'; label: string; sublabel?: string; icon?: string; response: string };

export interface DialogAction {
  response: string;
  /** Default: made from the response. */
  label?: string;
  default?: boolean;
  cancel?: boolean;
  dangerous?: boolean;
}

/** Choosers of files and directories. */
export interface FileDialogOptions {
  defaultPath?: string;
  filters?: { name: string; extensions: string[] }[];
  properties?: ('createDirectory' | 'multiSelections' | 'openDirectory' | 'openFile')[];
  message?: string;
}

export type FileDialogType = 'open-directory' | 'open-file' | 'save-file';

interface DialogContent<Content, Action> {
  content?: Content;
  actions?: Action[];
}

interface CustomDialogFields {
  title?: string;
  className?: string;
  hideCloseButton?: boolean;
}

type LooseContent = DialogContent<(DialogContentObject | string)[] | DialogContentObject | string, DialogAction | string>;

/** What callers describe a dialog with: a text stands for a markdown item or for an action. */
export type DialogOptions =
  | (CustomDialogFields & LooseContent & { type?: 'custom' | null })
  | (CustomDialogFields & LooseContent & { type: 'message-box' })
  | (FileDialogOptions & { type: FileDialogType });

type StrictContent = Required<DialogContent<DialogContentObject[], DialogAction>>;

/** What is drawn. */
export type NormalizedDialogOptions =
  | (CustomDialogFields & StrictContent & { type: 'custom' })
  | (StrictContent & { type: 'message-box' })
  | (FileDialogOptions & { type: FileDialogType });

/** `filenames` and `filename` are those of the choosers, null when nothing was chosen. */
export type DialogFormData = Record<string, unknown> & { filenames?: string[] | null; filename?: string | null };

export interface DialogResult {
  wasCancelled: boolean;
  /** Not given when the dialog was closed without an action. */
  response?: string;
  formData?: DialogFormData;
}

export type DialogValidationResult =
  { closeDialog: true } | { closeDialog: false; validationErrors: { contentId: string; errorLabel: string }[] };

export type DialogValidator = (result: DialogResult) => DialogValidationResult | Promise<DialogValidationResult>;

export interface QueuedDialog {
  id: string;
  options: NormalizedDialogOptions;
  /** Takes the answer, and completes when it was checked. Every dialog that was opened has to get one. */
  responseCallbackFn(result: DialogResult): void | Promise<void>;
}
