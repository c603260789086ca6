/*
 * Shows the documentation of all selected elements as one Markdown text, divided by rules, or a
 * sentence when there is none.
 */
import type { Element } from '../diagram-viewer/kit';
import { DocumentationMarkdownView } from './DocumentationMarkdownView';
import { getDocumentation, hasDocumentation } from './documentation';

export function SelectionDocumentationView({ elements }: { elements: Element[] }) {
  if (elements.length === 0) return <p>Please select an element</p>;
  const texts = elements.filter(hasDocumentation).map(getDocumentation);
  if (texts.length === 0) return <p>No documentation available</p>;
  // The blank lines keep the rule out of the neighbouring Markdown.
  return <DocumentationMarkdownView documentation={texts.join('\n\n<hr />\n\n')} />;
}
