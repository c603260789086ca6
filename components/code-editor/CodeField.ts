import type { editor as Editor } from 'monaco-editor';
import { DisposableStore } from '../../base/DisposableStore';
import { offerDeclarations } from './declarations';
import { followTheme } from './followTheme';
import { monaco } from './monaco';
import { replaceText } from './replaceText';
import { type CodeFieldProps, normalizeLineEnds, type Widget } from './Widget';

const reportDelay = 400;
const tabDescription = 'Tab indents. Press Escape first, and it leads to the next field.';
/** So many reports can be on their way through the owner at the same time. */
const rememberedReports = 8;

interface FieldKind {
  options: Editor.IStandaloneEditorConstructionOptions;
  /** What an owner without a text is taken to have. */
  missingText?: string;
  /** Does not wait for a pause in typing: tells the first edit at once, and then the newest text every now and then. */
  reportsWhileTyping?: boolean;
}

/** An editor whose text belongs to somebody else: tells the owner what the user has typed, and takes over what others have changed. */
export class CodeField<Props extends CodeFieldProps = CodeFieldProps> implements Widget<Props> {
  readonly editor: Editor.IStandaloneCodeEditor;
  readonly subscriptions = new DisposableStore();
  private timer?: ReturnType<typeof setTimeout>;
  private isTakingOver = false;
  /** What the owner has, as far as this editor knows. */
  private ownersText: string | undefined;
  private reports: string[] = [];

  constructor(
    readonly container: HTMLElement,
    protected props: Props,
    output: HTMLInputElement | null,
    private readonly kind: FieldKind,
  ) {
    const { quarrow, language, readOnly, htmlId, htmlAttributes, onKeyDown, onKeyUp } = props;
    this.ownersText = this.readOwnersText(props);
    this.editor = this.subscriptions.add(
      monaco.editor.create(container, {
        ...(kind.options.model ? {} : { value: this.ownersText ?? '', language: language || 'plaintext' }),
        readOnly,
        autoClosingOvertype: 'always', // a bracket typed over the whole text surrounds it, and its partner would stay behind
        ariaLabel: String(htmlAttributes?.['aria-label'] ?? findLabel(htmlId)),
        automaticLayout: true,
        fixedOverflowWidgets: true,
        minimap: { enabled: false },
        unusualLineTerminators: 'off', // or the kit asks in a dialog of the browser, which holds up the window
        wordBasedSuggestions: 'currentDocument',
        ...kind.options,
      }),
    );
    if (!kind.options.tabFocusMode) this.editor.getDomNode()!.querySelector('[role=textbox]')!.ariaDescription = tabDescription;
    this.editor.getModel()!.setEOL(monaco.editor.EndOfLineSequence.LF);
    if (this.text !== (this.ownersText ?? '')) this.takeOver(this.ownersText ?? ''); // a text that was kept from an earlier view
    // in a form, what is typed or pasted replaces an empty object
    if (this.text === '{}' && props.name !== undefined) this.editor.setSelection(this.editor.getModel()!.getFullModelRange());
    for (const subscription of followTheme(quarrow)) this.subscriptions.add(subscription);
    if (onKeyDown) this.subscriptions.add(this.editor.onKeyDown(onKeyDown));
    if (onKeyUp) this.subscriptions.add(this.editor.onKeyUp(onKeyUp));
    this.subscriptions.add(this.editor.onDidFocusEditorText(() => void this.offerDeclarations()));
    this.subscriptions.add(
      this.editor.onDidChangeModelContent(() => {
        if (output) output.value = this.text;
        if (!this.isTakingOver) this.reportSoon();
      }),
    );
    container.addEventListener('focusout', this.report); // also when its search field is left
    this.subscriptions.add({
      dispose: () => {
        container.removeEventListener('focusout', this.report); // the kit blurs what it removes
        clearTimeout(this.timer);
      },
    });
  }

  private get text(): string {
    return this.editor.getModel()?.getValue(monaco.editor.EndOfLinePreference.LF) ?? '';
  }

  getText = (): string => this.text;

  focus(): void {
    this.editor.focus();
  }

  append(text: string): void {
    if (this.editor.getSelection()!.isEmpty()) this.editor.setPosition(this.editor.getModel()!.getFullModelRange().getEndPosition());
    this.editor.trigger('keyboard', 'type', { text });
  }

  clear(): void {
    this.editor.setValue('');
  }

  update(props: Props): void {
    const previous = this.props;
    this.props = props;
    const { readOnly, language } = props;
    if (readOnly !== previous.readOnly) this.editor.updateOptions({ readOnly });
    if (language !== previous.language) monaco.editor.setModelLanguage(this.editor.getModel()!, language || 'plaintext');
    if (props.initialValue === previous.initialValue) return;
    const text = this.readOwnersText(props);
    if (text === this.readOwnersText(previous)) return;
    const answered = this.isInUse() ? this.reports.findIndex((report) => report.trim() === text?.trim()) : -1;
    if (answered >= 0) {
      this.reports.splice(0, answered); // the texts before it would be news: somebody has taken back what was typed
      return;
    }
    if (this.timer !== undefined && this.text !== this.ownersText) previous.onChange?.(this.text); // typed for the owner as it was, perhaps that of another element
    clearTimeout(this.timer);
    this.timer = undefined;
    this.reports = [];
    this.ownersText = text;
    if (this.text !== (text ?? '')) this.takeOver(text ?? '');
  }

  dispose(): void {
    if (this.timer !== undefined) this.report(); // what was typed just before the editor went
    this.subscriptions.dispose();
  }

  private async offerDeclarations(): Promise<void> {
    const { declarationFiles = [] } = this.props;
    const texts = typeof declarationFiles === 'function' ? await declarationFiles().catch(() => []) : declarationFiles;
    if (this.editor.hasTextFocus()) offerDeclarations(texts);
  }

  private isInUse(): boolean {
    return this.timer !== undefined || this.container.contains(document.activeElement);
  }

  private readOwnersText({ initialValue }: CodeFieldProps): string | undefined {
    return typeof initialValue === 'string' ? normalizeLineEnds(initialValue) : this.kind.missingText;
  }

  private takeOver(text: string): void {
    this.isTakingOver = true;
    replaceText(this.editor, text);
    this.isTakingOver = false;
  }

  private reportSoon(): void {
    const { onChangeTimout = reportDelay } = this.props;
    if (this.kind.reportsWhileTyping && this.timer !== undefined) return;
    if (this.kind.reportsWhileTyping || onChangeTimout < 1) this.report();
    if (onChangeTimout < 1) return;
    clearTimeout(this.timer);
    this.timer = setTimeout(this.report, onChangeTimout);
  }

  private readonly report = (): void => {
    clearTimeout(this.timer);
    this.timer = undefined;
    const { text } = this;
    if (text === this.ownersText || !this.editor.getModel()) return; // without a model its document was closed
    this.ownersText = text;
    this.reports = [...this.reports, text].slice(-rememberedReports);
    this.props.onChange?.(text);
  };
}

const findLabel = (htmlId?: string): string =>
  (htmlId && document.querySelector(`label[for="${CSS.escape(htmlId)}"]`)?.textContent) || 'Editor';
