/*
 * Makes a code editor behave like a one-line input. The constructor fits the editor to its
 * container, sets the context keys that the shared key rules test, and installs guards that turn
 * pasted lines into one. If asked, it also follows the cursor and switches completion on inside
 * "${" and "}" and off elsewhere.
 */
import type { editor as Editor } from 'monaco-editor';
import { isTabPressed } from '../forms/isTabPressed';
import { CodeField } from './CodeField';
import { fieldContext, oneLineContext, plainContext } from './keys';
import type { OneLineProps } from './Widget';

/**
 * With tabFocusMode on, Tab moves to the next field instead of indenting.
 */
const options: Editor.IStandaloneEditorConstructionOptions = {
  contextmenu: false,
  cursorStyle: 'line-thin',
  dropIntoEditor: { enabled: false },
  find: { seedSearchStringFromSelection: 'never', autoFindInSelection: 'never', addExtraSpaceOnTop: false },
  folding: false,
  glyphMargin: false,
  hideCursorInOverviewRuler: true,
  lineDecorationsWidth: 5,
  lineNumbers: 'off',
  lineNumbersMinChars: 0,
  links: false,
  occurrencesHighlight: 'off',
  overviewRulerBorder: false,
  overviewRulerLanes: 0,
  pasteAs: { enabled: false },
  renderLineHighlight: 'none',
  revealHorizontalRightPadding: 5,
  roundedSelection: false,
  scrollbar: { horizontal: 'hidden', vertical: 'hidden', handleMouseWheel: false },
  scrollBeyondLastLine: false,
  stickyScroll: { enabled: false },
  tabFocusMode: true,
  wordWrap: 'off',
};

const completing: Editor.IGlobalEditorOptions & Editor.IEditorOptions = {
  quickSuggestions: true,
  parameterHints: { enabled: true },
  suggestOnTriggerCharacters: true,
  acceptSuggestionOnEnter: 'on',
  tabCompletion: 'on',
  wordBasedSuggestions: 'currentDocument',
  hover: { enabled: 'on' },
};

/**
 * Has to name the same options as the set above: an update changes only what it names, so an
 * option missing here would keep its value from there.
 */
const plain: Editor.IGlobalEditorOptions & Editor.IEditorOptions = {
  quickSuggestions: { other: false, comments: false, strings: false },
  parameterHints: { enabled: false },
  suggestOnTriggerCharacters: false,
  acceptSuggestionOnEnter: 'off',
  tabCompletion: 'off',
  wordBasedSuggestions: 'off',
  hover: { enabled: 'off' },
};

/** Looks and works like an input field. */
export class OneLineField extends CodeField<OneLineProps> {
  constructor(container: HTMLElement, props: OneLineProps, output: HTMLInputElement | null) {
    // Measured before the editor is created, because it becomes the line height: the single line
    // fills the field.
    const { height } = container.getBoundingClientRect();
    const { fontFamily } = getComputedStyle(container.parentElement!); // the kit gives the container its own
    const { fontSize = 12.25, placeholder } = props;
    super(container, props, output, { options: { ...options, fontFamily, fontSize, lineHeight: height, placeholder } });
    this.editor.createContextKey(fieldContext, true);
    this.editor.createContextKey(oneLineContext, true);
    this.keepOneLine();
    this.subscriptions.add(
      this.editor.onDidFocusEditorText(() => {
        if (isTabPressed()) this.editor.setSelection(this.editor.getModel()!.getFullModelRange());
      }),
    );
    if (props.treatInterpolationExpression === true) this.completeInExpressionsOnly();
  }

  private keepOneLine(): void {
    // Line breaks become spaces before the kit sees the text: " a\r\nb " is inserted as "a b". A
    // paste that is blank or has no plain text inserts nothing.
    const paste = (event: ClipboardEvent) => {
      event.preventDefault();
      event.stopPropagation();
      const text = event.clipboardData
        ?.getData('text/plain')
        .trim()
        .replace(/\r\n?|\n/g, ' ');
      if (text) this.editor.trigger('keyboard', 'paste', { text });
    };
    // Capturing on the container runs ahead of the kit's own listeners on the elements inside.
    this.container.addEventListener('paste', paste, { capture: true });
    this.subscriptions.add({ dispose: () => this.container.removeEventListener('paste', paste, { capture: true }) });
    this.subscriptions.add(
      this.editor.onDidPaste(({ range }) => {
        // Catches a paste that still brought line breaks. Lines are joined without a space, and as
        // setValue moves the cursor to the start, it is put back at the end: column 3 for "ab",
        // since columns count from 1.
        if (range.endLineNumber === 1) return;
        const text = this.editor.getModel()!.getLinesContent().join('');
        this.editor.setValue(text);
        this.editor.setPosition({ lineNumber: 1, column: text.length + 1 });
      }),
    );
  }

  private completeInExpressionsOnly(): void {
    const isPlain = this.editor.createContextKey<boolean>(plainContext, true);
    this.editor.updateOptions(plain);
    this.subscriptions.add(
      this.editor.onDidChangeCursorPosition(({ position }) => {
        const text = this.getText();
        // The two are equal just when the mode is out of date, such as inside an expression while
        // still plain. Blank text keeps the current mode.
        if (text.trim() === '' || isInsideExpression(text, position.column - 1) !== isPlain.get()) return;
        isPlain.set(!isPlain.get());
        this.editor.updateOptions(isPlain.get() ? plain : completing);
      }),
    );
  }
}

/**
 * Inside means more "${" than "}" before the cursor, and as many of both in the whole text. In
 * "a${b}" offset 3 is inside (1 against 0) and offset 5 is not (1 against 1); in an unclosed "${b"
 * no offset is.
 */
function isInsideExpression(text: string, offset: number): boolean {
  const count = (part: string, mark: string) => part.split(mark).length - 1;
  const before = text.slice(0, offset);
  return count(before, '${') > count(before, '}') && count(text, '${') === count(text, '}');
}
