/** An `Element`: the host compiles this folder too, and knows no documents. */
interface Container {
  setHTML(html: string, options: { sanitizer: typeof safeMarkup }): void;
  querySelectorAll(selector: string): Iterable<{ remove(): void; removeAttribute(name: string): void }>;
}

const names = (text: string) => text.split(' ');
const allow = (text: string, ...attributes: string[]) => names(text).map((name) => ({ name, attributes }));

/** What markdown makes, two old names of the same, and pictures. What is not named goes with all that it holds. */
const safeMarkup = {
  elements: [
    ...allow('p br hr blockquote pre code em i strong b del sup ul table thead tbody tr'),
    ...allow('h1 h2 h3 h4 h5 h6', 'id', 'class'),
    ...allow('section span', 'class'),
    ...allow('th td', 'align'),
    ...allow('ol', 'start'),
    ...allow('li', 'id'),
    ...allow('a', 'href', 'target', 'id', 'aria-describedby', 'aria-label'),
    ...allow('img', 'src', 'alt', 'width', 'height'),
    ...allow('input', 'type', 'checked', 'disabled'),
  ],
  attributes: ['title'],
  /** Only their text stays. */
  replaceWithChildrenElements: [
    ...names('abbr article big center cite dd details dfn div dl dt figcaption figure font footer header ins kbd'),
    ...names('main mark nav q s samp small strike sub summary time tt u var'),
  ],
};

/** Of footnotes and help texts. Any other class could make a text look like a part of the window. */
const foreignClasses =
  '[class]:not([class="footnotes"], [class="sr-only"], [class="runtime-expressions-hint runtime-expressions-hint--no-hover"])';
/** A task list has boxes that nobody can tick; other inputs would be fields and buttons of the form around them. */
const foreignInputs = 'input:not([type="checkbox"][disabled])';

/** Shows markup that came from a file, an engine or a user: it can neither act nor look like a part of the window. */
export function setSafeHtml(element: Container, html: string): void {
  element.setHTML(html, { sanitizer: safeMarkup });
  for (const input of element.querySelectorAll(foreignInputs)) input.remove();
  for (const other of element.querySelectorAll(foreignClasses)) other.removeAttribute('class');
}
