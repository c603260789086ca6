import type { editor as Editor } from 'monaco-editor';
import type { MultiLineProps } from './Widget';

/** How texts of several lines look. */
export const getTextOptions = ({
  fontSize = 14,
  lineNumbers,
  name,
}: Pick<MultiLineProps, 'fontSize' | 'lineNumbers' | 'name'>): Editor.IEditorOptions => ({
  fontFamily: getComputedStyle(document.documentElement).getPropertyValue('--font-code'),
  fontSize,
  lineNumbers: lineNumbers === true ? 'on' : 'off',
  folding: lineNumbers === true, // its signs need room beside the text
  lineDecorationsWidth: 8,
  fixedOverflowWidgets: true,
  hideCursorInOverviewRuler: true,
  minimap: { enabled: false },
  overviewRulerBorder: false,
  padding: { top: 6, bottom: 6 },
  renderLineHighlightOnlyWhenFocus: true,
  scrollbar: { alwaysConsumeMouseWheel: false, horizontalScrollbarSize: 8, verticalScrollbarSize: 8 },
  scrollBeyondLastLine: false,
  tabFocusMode: name !== undefined, // in a form the key leads on to the next field and the buttons
  wordWrap: 'on',
});
