/*
 * Edits a whole file in a text model that outlives its view. A map keyed by the owner holds the
 * model and the last view state: the constructor takes the entry or makes one, disposing the view
 * saves its state there, and closing the document removes the entry and disposes the model. The
 * model is filled from initialValue only when it is made.
 */
import type { editor as Editor } from 'monaco-editor';
import { CodeField } from './CodeField';
import { monaco } from './monaco';
import { getTextOptions } from './textOptions';
import type { DocumentProps } from './Widget';

interface KeptText {
  model: Editor.ITextModel;
  view: Editor.ICodeEditorViewState | null;
}

const keptTexts = new Map<object, KeptText>();

/** A whole file. Undo steps and cursor outlast the view, until the document is closed. */
export class DocumentField extends CodeField<DocumentProps> {
  constructor(container: HTMLElement, props: DocumentProps, output: HTMLInputElement | null) {
    const kept = keptTexts.get(props.owner) ?? keepText(props);
    const options = { ...getTextOptions({ fontSize: 13, lineNumbers: true }), wordWrap: 'off' as const, model: kept.model };
    super(container, props, output, { options, missingText: '', reportsWhileTyping: true });
    if (kept.view) this.editor.restoreViewState(kept.view);
    // Comes after the kept view state, so that a given position wins, 0 included.
    if (props.scrollTop !== undefined) this.editor.setScrollTop(props.scrollTop);
    let timer: ReturnType<typeof setTimeout> | undefined;
    this.subscriptions.add(
      this.editor.onDidScrollChange(({ scrollTopChanged }) => {
        if (!scrollTopChanged) return;
        clearTimeout(timer);
        // Each vertical scroll starts the pause anew: scrolls at 0, 100 and 150 ms give one
        // report, at 350 ms. The callback is looked up only then.
        timer = setTimeout(() => this.props.onScroll(this.editor.getScrollTop()), scrollPause);
      }),
    );
    this.subscriptions.add({
      dispose: () => {
        clearTimeout(timer);
        kept.view = this.editor.saveViewState();
      },
    });
  }

  override update(props: DocumentProps): void {
    // Read before the update, so that a new render with the same scrollTop doesn't pull back a
    // user who has scrolled on.
    const { scrollTop } = this.props;
    super.update(props);
    if (props.scrollTop !== undefined && props.scrollTop !== scrollTop) this.editor.setScrollTop(props.scrollTop);
  }
}

const scrollPause = 200;
const longLine = /[^\n]{20000}/;

function keepText({ owner, filename, initialValue, quarrow }: DocumentProps): KeptText {
  // the kit tells the language by the name
  const uri = monaco.Uri.from({ scheme: 'document', path: `/${crypto.randomUUID()}/${filename}` });
  // The kit refuses a second model under the same URI: the random part of the path lets files of
  // the same name be open together.
  const kept: KeptText = { model: monaco.editor.createModel(initialValue ?? '', undefined, uri), view: null };
  // each key would go through all brackets of such a line, which takes a second in data of 2 MB
  if (longLine.test(initialValue ?? ''))
    kept.model.updateOptions({ bracketColorizationOptions: { enabled: false, independentColorPoolPerBracketType: false } });
  keptTexts.set(owner, kept);
  const subscription = quarrow.editors.on('EVENT_EDITOR_AREA_DOCUMENT_CLOSED', (closed) => {
    if (closed !== owner) return;
    subscription.dispose();
    keptTexts.delete(owner);
    kept.model.dispose();
  });
  return kept;
}
