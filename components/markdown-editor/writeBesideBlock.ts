import type { KeyboardEvent, MouseEvent } from 'react';
import { lexical } from './mdx';

const { $getNearestNodeFromDOMNode, $getSelection, $isNodeSelection, getNearestEditorFromDOMNode } = lexical;

/** Of a table or code, around its buttons and below it. */
const frame = 'div[data-lexical-decorator], :is(thead, tfoot) th, [data-tool-cell], [class*="_codeMirrorToolbar"]';

/** Around the lines of code, with their numbers. */
const codeMargin = '[class*="_codeMirrorWrapper"], .cm-gutters, .cm-gutters *';

/** Beside a table or code there may be no text to write in, and the browser would take that at the start of the document. */
export function writeBesideBlock(event: MouseEvent): void {
  const target = event.target as Element;
  if (target.matches(codeMargin)) {
    event.preventDefault();
    const code = target.closest('[class*="_codeMirrorWrapper"]')!.querySelector('.cm-content')!;
    code.dispatchEvent(new MouseEvent(event.type, event.nativeEvent)); // the cursor goes into its nearest line
    return;
  }
  const content = target.closest<HTMLElement>('.documentation-mdx-editor__content');
  if (!content || (target !== content && !target.matches(frame))) return;
  const blocks = [...content.querySelectorAll<HTMLElement>(':scope > :not([data-lexical-cursor])')];
  const block = blocks.find((element) => element.getBoundingClientRect().bottom > event.clientY);
  if (block?.contentEditable !== 'false' || event.shiftKey) return;
  event.preventDefault();
  if (event.button === 2 && !getSelection()!.isCollapsed) return; // the menu is for what is selected
  content.focus({ preventScroll: true });
  const { top, height } = block.getBoundingClientRect();
  getNearestEditorFromDOMNode(content)!.update(() => {
    const node = $getNearestNodeFromDOMNode(block)!;
    if (event.clientY < top + height / 2) node.selectPrevious();
    else node.selectNext(0, 0);
  });
}

/** A picture that was clicked is selected, and there is no cursor: a letter would go to the start of the document, too. */
export function writeBehindPicture({ key, ctrlKey, metaKey, altKey, target }: KeyboardEvent): void {
  const editor = getNearestEditorFromDOMNode(target as Element);
  if (key.length > 1 || ctrlKey || metaKey || altKey || !editor?.read(() => $isNodeSelection($getSelection()))) return;
  editor.update(() => $getSelection()!.getNodes().at(-1)!.selectNext(0, 0), { discrete: true }); // before the letter comes
}
