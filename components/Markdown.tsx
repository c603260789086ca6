import { marked } from 'marked';
import { type MouseEvent, useLayoutEffect, useRef } from 'react';
import { setSafeHtml } from '../base/setSafeHtml';

interface Props {
  text: string;
  className?: string;
  /** Gets a link that was clicked, as it is written. By default whoever opens new windows decides what it means, command links included. */
  openLink?(link: string): void;
}

/** Shows markdown; scripts and other active content in it are left out, and the window stays where it is. */
export function Markdown({ text, className, openLink = openWindow }: Props) {
  const block = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => setSafeHtml(block.current!, marked.parse(text, { async: false })), [text]);
  // biome-ignore lint/a11y/useKeyWithClickEvents: Enter on a link is a click too
  return <div ref={block} className={className} onClick={(event) => followLink(event, openLink)} />;
}

/** A text without a place of its own has no files beside it. */
const openWindow = (link: string): void => void (URL.canParse(link) && window.open(link));

function followLink(event: MouseEvent, openLink: (link: string) => void): void {
  const link = (event.target as Element).closest('a')?.getAttribute('href');
  if (!link || link.startsWith('#')) return;
  event.preventDefault();
  openLink(link);
}
