import { keepFileForm, toEditorText } from '../../base/keepFileForm';
import { escapeMarkdown, unescapeMarkdown } from './escapeMarkdown';
import { inlineReferences, type References, restoreDefinitions, restoreReferences } from './inlineReferences';
import { keepFormatting, partHtml } from './keepFormatting';

/** A text on its way into the kit and back. All that the kit doesn't know, or writes in its own way, is dealt with here. */
export class KitText {
  /** For the kit. */
  readonly markdown: string;
  readonly bullet: '-' | '*' | '+';
  private readonly original: string;
  private readonly references: References;
  private opened: string;
  private format: ((edited: string) => string) | null = null;
  /** As it was restored last. */
  private latest: string;

  constructor(private readonly data: string) {
    this.latest = data;
    this.original = toEditorText(data);
    const [markdown, references] = inlineReferences(partHtml(this.original));
    this.markdown = escapeMarkdown(markdown);
    this.opened = this.markdown;
    this.references = references;
    this.bullet = (/^\s*([-*+]) /m.exec(this.original)?.[1] ?? '*') as '-' | '*' | '+';
  }

  /** Takes what the kit makes of the text by itself when it opens it. It reports that never, once or twice. */
  setOpened(markdown: string): void {
    this.opened = markdown;
  }

  /** The text after an edit, in the form that it had. */
  restore(markdown: string): string {
    this.format ??= keepFormatting(this.original, this.clean(this.opened));
    this.latest = keepFileForm(this.format(this.clean(markdown)), this.latest, this.data);
    return this.latest;
  }

  private clean(markdown: string): string {
    return restoreReferences(restoreDefinitions(unescapeMarkdown(markdown)), this.references);
  }
}
