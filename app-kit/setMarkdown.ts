import { Marked } from 'marked';
import markedFootnote from 'marked-footnote';
import { gfmHeadingId } from 'marked-gfm-heading-id';
import { setSafeHtml } from '../base/setSafeHtml';

const markdown = new Marked(markedFootnote(), gfmHeadingId());
const markdownWithoutHtml = new Marked(markedFootnote(), gfmHeadingId(), {
  walkTokens(token) {
    if (token.type === 'html') token.type = 'text';
  },
});

/** Shows a markdown text in the element. Its links open in a new window, those to its own footnotes stay. */
export function setMarkdown(element: Element, text: string, { showsHtml = true } = {}): void {
  setSafeHtml(element, (showsHtml ? markdown : markdownWithoutHtml).parse(text, { async: false }));
  for (const link of element.querySelectorAll('a:not([target], [href^="#"])')) link.setAttribute('target', '_blank');
}
