/*
 * Renders Markdown into a block that React leaves empty, before the browser paints, and turns each
 * heading with an id into a link to itself.
 */
import { useLayoutEffect, useRef } from 'react';
import { setMarkdown } from '../setMarkdown';

export function DocumentationMarkdownView({ documentation = '' }: { documentation?: string }) {
  const block = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    setMarkdown(block.current!, documentation);
    for (const heading of block.current!.querySelectorAll(':is(h1, h2, h3, h4, h5, h6)[id]')) {
      const link = document.createElement('a');
      link.href = `#${encodeURIComponent(heading.id)}`;
      // The link must take the heading's place before it takes in the heading.
      heading.replaceWith(link);
      link.append(heading);
    }
  }, [documentation]);
  return (
    <div className="app-sdk-documentation">
      <div ref={block} className="app-sdk-markdown" />
    </div>
  );
}
