import { marked } from 'marked';
import { type MouseEvent, useLayoutEffect, useRef } from 'react';
import { setSafeHtml } from './setSafeHtml';

/** Shows markdown; scripts and other active content in it are left out. */
export function Markdown({ text, className }: { text: string; className?: string }) {
  const block = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => setSafeHtml(block.current!, marked.parse(text, { async: false })), [text]);
  // biome-ignore lint/a11y/useKeyWithClickEvents: Enter on a link is a click too
  return <div ref={block} className={className} onClick={openLink} />;
}

/** The window stays where it is: what an address means is decided by whoever opens new windows, command links included. */
function openLink(event: MouseEvent): void {
  const link = (event.target as Element).closest('a');
  if (!link?.href || link.getAttribute('href')!.startsWith('#')) return;
  event.preventDefault();
  window.open(link.href);
}
