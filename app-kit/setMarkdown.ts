import { Marked } from 'marked';
import markedFootnote from 'marked-footnote';
import { gfmHeadingId } from 'marked-gfm-heading-id';

const markdown = new Marked(markedFootnote(), gfmHeadingId());
/** Keeps classes, ids, images and link targets; scripts, event handlers and `javascript:` links go in any case. */
const sanitizer = new Sanitizer({});

/** Shows a markdown text in the element. Its links open in a new window, those to its own footnotes stay. */
export function setMarkdown(element: Element, text: string): void {
  element.setHTML(markdown.parse(text, { async: false }), { sanitizer });
  for (const link of element.querySelectorAll('a:not([target], [href^="#"])')) link.setAttribute('target', '_blank');
}
