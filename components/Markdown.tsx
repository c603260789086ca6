import { marked } from 'marked';
import { type MouseEvent, useLayoutEffect, useRef } from 'react';
import { setSafeHtml } from '../base/setSafeHtml';

interface Props {
  text: string;
  className?: string;
  /** Gets the address of a link that was clicked. By default whoever opens new windows decides what it means, command links included. */
  openLink?(address: string): void;
}

/** Shows markdown; scripts and other active content in it are left out, and the window stays where it is. */
export function Markdown({ text, className, openLink = openWindow }: Props) {
  const block = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => setSafeHtml(block.current!, marked.parse(text, { async: false })), [text]);
  // biome-ignore lint/a11y/useKeyWithClickEvents: Enter on a link is a click too
  return <div ref={block} className={className} onClick={(event) => followLink(event, openLink)} />;
}

const openWindow = (address: string): void => void window.open(address);

function followLink(event: MouseEvent, openLink: (address: string) => void): void {
  const link = (event.target as Element).closest('a');
  if (!link?.href || link.getAttribute('href')!.startsWith('#')) return;
  event.preventDefault();
  openLink(link.href);
}
