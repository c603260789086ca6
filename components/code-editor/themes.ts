/*
 * Turns colours from the page's style sheets into two editor themes, one light and one dark. Two
 * tables pair the editor's names for surfaces and syntax tokens with custom properties; an empty
 * probe element resolves each property under the wanted scheme, and the result is converted to hex
 * digits. The properties are read at the moment of the call, so the style sheets must already
 * apply and document.body must exist. A later change to them needs another call.
 */
import type { editor as Editor } from 'monaco-editor';

const surfaces: Record<string, string> = {
  'editor.background': '--document',
  'editor.foreground': '--text',
  'editorCursor.foreground': '--text',
  'editorLineNumber.foreground': '--text-faint',
  'editorLineNumber.activeForeground': '--text',
  'editor.selectionBackground': '--accent-soft',
  'editor.inactiveSelectionBackground': '--pressed',
  'editor.lineHighlightBackground': '--hover',
  'editor.lineHighlightBorder': '--no-colour',
  'editor.placeholder.foreground': '--text-faint',
  'editor.findMatchBackground': '--marker',
  ...Object.fromEntries([1, 2, 3, 4, 5, 6].map((depth) => [`editorBracketHighlight.foreground${depth}`, '--text-muted'])),
  'editorIndentGuide.background1': '--line',
  'editorIndentGuide.activeBackground1': '--line-control',
  'editorLink.activeForeground': '--accent',
  'editorWidget.background': '--raised',
  'editorWidget.foreground': '--text',
  'editorWidget.border': '--line',
  'editorSuggestWidget.background': '--raised',
  'editorSuggestWidget.foreground': '--text',
  'editorSuggestWidget.border': '--line',
  'editorSuggestWidget.selectedBackground': '--accent-soft',
  'editorSuggestWidget.selectedForeground': '--text',
  'editorSuggestWidget.highlightForeground': '--accent',
  'editorSuggestWidget.focusHighlightForeground': '--accent',
  'editorHoverWidget.background': '--raised',
  'editorHoverWidget.border': '--line',
  'input.background': '--well',
  'input.foreground': '--text',
  'input.border': '--line-control',
  'list.hoverBackground': '--hover',
  'menu.background': '--raised',
  'menu.foreground': '--text',
  'menu.selectionBackground': '--pressed',
  'menu.selectionForeground': '--text',
  'menu.separatorBackground': '--line',
  'quickInput.background': '--raised',
  'quickInput.foreground': '--text',
  focusBorder: '--accent',
  'widget.border': '--line',
  'scrollbar.shadow': '--no-colour',
  'scrollbarSlider.background': '--line-control',
  'scrollbarSlider.hoverBackground': '--line-control',
  'scrollbarSlider.activeBackground': '--line-control',
  'editorOverviewRuler.bracketMatchForeground': '--no-colour',
};

/**
 * A rule also covers longer token names that begin with it, and the longest match wins:
 * `string.key.json` gets the key colour, while `string.escape` falls back to `string`.
 */
const words: Record<string, string> = {
  '': '--text',
  comment: '--code-comment',
  keyword: '--code-word',
  string: '--code-text',
  'string.key.json': '--code-key',
  number: '--code-number',
  constant: '--code-number',
  regexp: '--code-number',
  invalid: '--state-error',
  annotation: '--code-word',
  key: '--code-key',
  tag: '--code-key',
  metatag: '--code-word',
  'attribute.name': '--code-word',
  'attribute.value': '--code-text',
  'attribute.value.number': '--code-number',
  'attribute.value.unit': '--code-number',
  type: '--code-key',
  delimiter: '--text-muted',
};

/** The kit wants its colours as values: both themes are made from the tokens of the window. */
export function defineThemes(editor: typeof Editor): void {
  for (const [name, base, scheme] of [
    ['vs-light', 'vs', 'light'],
    ['vs-dark', 'vs-dark', 'dark'],
  ] as const) {
    const probe = document.body.appendChild(document.createElement('i'));
    // Values such as light-dark() are resolved against this element's scheme, so one page can
    // supply both themes. A colour switched by a media query or by a class on the page would come
    // out the same in both.
    probe.style.colorScheme = scheme;
    const read = (token: string) => {
      // Goes through a real colour property because the custom property itself would give back its
      // text unresolved. An undefined token ends as transparent, which toHex writes as `00000000`.
      probe.style.color = `var(${token}, transparent)`;
      return toHex(getComputedStyle(probe).color);
    };
    editor.defineTheme(name, {
      base,
      inherit: false, // the kit's own rules are more exact, and their colours would win
      colors: Object.fromEntries(Object.entries(surfaces).map(([key, token]) => [key, `#${read(token)}`])),
      rules: [
        ...Object.entries(words).map(([token, colour]) => ({ token, foreground: read(colour) })),
        { token: 'emphasis', fontStyle: 'italic' },
        { token: 'strong', fontStyle: 'bold' },
      ],
    });
    // Only after both tables are read: a detached element has no computed colours.
    probe.remove();
  }
}

function toHex(colour: string): string {
  // Expects the rgb() or rgba() form, with channels from 0 to 255. `rgba(255, 128, 0, 0.5)` gives
  // 255, 128, 0 and 127.5, and so `ff800080`; an opaque colour stays at six digits.
  const [red = 0, green = 0, blue = 0, opacity = 1] = (colour.match(/[\d.]+/g) ?? []).map(Number);
  const values = [red, green, blue, ...(opacity < 1 ? [opacity * 255] : [])];
  // A value of 5 must become `05`, or the digits after it would move into the wrong channel.
  return values.map((value) => Math.round(value).toString(16).padStart(2, '0')).join('');
}
