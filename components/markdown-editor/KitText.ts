import { escapeMarkdown, unescapeMarkdown } from './escapeMarkdown';
import { inlineReferences, restoreDefinitions } from './inlineReferences';
import { keepFormatting } from './keepFormatting';

/** A text on its way into the kit and back. All that the kit doesn't know, or writes in its own way, is dealt with here. */
export class KitText {
  /** For the kit. */
  readonly markdown: string;
  readonly bullet: '-' | '*' | '+';
  private readonly original: string;
  private opened: string;
  private format: ((edited: string) => string) | null = null;

  constructor(private readonly data: string) {
    this.original = data.replace(/^\uFEFF/, '').replace(/\r\n?/g, '\n');
    this.opened = this.original;
    this.markdown = escapeMarkdown(inlineReferences(this.original));
    this.bullet = (/^\s*([-*+]) /m.exec(this.original)?.[1] ?? '*') as '-' | '*' | '+';
  }

  /** Takes what the kit makes of the text by itself when it opens it. It reports that never, once or twice. */
  setOpened(markdown: string): void {
    this.opened = clean(markdown);
  }

  /** The text after an edit, in the form that it had. */
  restore(markdown: string): string {
    this.format ??= keepFormatting(this.original, this.opened);
    const text = this.format(clean(markdown));
    return (this.data.startsWith('\uFEFF') ? '\uFEFF' : '') + (this.data.includes('\r\n') ? text.replaceAll('\n', '\r\n') : text);
  }
}

const clean = (markdown: string): string => restoreDefinitions(unescapeMarkdown(markdown));
