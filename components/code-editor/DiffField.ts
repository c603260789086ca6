/*
 * Shows two texts in a side-by-side diff editor and keeps them in step with the props. The
 * constructor puts the models, the editor, its view model and the listeners into one store, so
 * that dispose ends them together. Reading, focusing and clearing concern the right text only,
 * while an update may replace either side.
 */
import type { editor as Editor } from 'monaco-editor';
import { DisposableStore } from '../../base/DisposableStore';
import { followTheme } from './followTheme';
import { fieldContext } from './keys';
import { monaco } from './monaco';
import { replaceText } from './replaceText';
import { getTextOptions } from './textOptions';
import type { DiffProps, Widget } from './Widget';

/** Two versions of a text side by side. */
export class DiffField implements Widget<DiffProps> {
  private readonly subscriptions = new DisposableStore();
  private readonly editor: Editor.IStandaloneDiffEditor;
  private readonly before: Editor.ITextModel;
  private readonly after: Editor.ITextModel;

  constructor(
    container: HTMLElement,
    private props: DiffProps,
    output: HTMLInputElement | null,
  ) {
    const { quarrow, beforeValue = '', afterValue = '', language, readOnly } = props;
    // An empty language counts as none and gives plain text.
    const createModel = (text: string) => this.subscriptions.add(monaco.editor.createModel(text, language || 'plaintext'));
    this.before = createModel(beforeValue);
    this.after = createModel(afterValue);
    this.editor = this.subscriptions.add(
      monaco.editor.createDiffEditor(container, {
        ...getTextOptions(props),
        readOnly,
        automaticLayout: true,
        enableSplitViewResizing: false,
        renderOverviewRuler: false,
        renderSideBySide: true,
        unusualLineTerminators: 'off',
        useInlineViewWhenSpaceIsLimited: false,
      }),
    );
    // ends before the texts: the kit would miss the result of a comparison that is under way
    this.editor.setModel(this.subscriptions.add(this.editor.createViewModel({ original: this.before, modified: this.after })));
    this.editor.revealFirstDiff();
    this.editor.createContextKey(fieldContext, true);
    for (const subscription of followTheme(quarrow)) this.subscriptions.add(subscription);
    // The host renders the hidden input only for a field with a name. It starts with the same
    // text, so only later changes are copied, those made by clear and update included.
    if (output) this.subscriptions.add(this.after.onDidChangeContent(() => (output.value = this.getText())));
  }

  getText(): string {
    return this.after.getValue();
  }

  focus(): void {
    this.editor.getModifiedEditor().focus();
  }

  clear(): void {
    this.after.setValue('');
  }

  update(props: DiffProps): void {
    // Compared with the previous props, not with the editor: if the prop stays "a" while the user
    // has typed "ab", a new render leaves "ab" alone.
    const { beforeValue, afterValue } = this.props;
    this.props = props;
    if (props.beforeValue !== beforeValue) replaceText(this.editor.getOriginalEditor(), props.beforeValue ?? '');
    if (props.afterValue !== afterValue) replaceText(this.editor.getModifiedEditor(), props.afterValue ?? '');
  }

  dispose(): void {
    this.subscriptions.dispose();
  }
}
