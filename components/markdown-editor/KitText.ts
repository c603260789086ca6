import { keepFileForm, toEditorText } from '../../base/keepFileForm';
import { escapeMarkdown, unescapeMarkdown } from './escapeMarkdown';
import { inlineReferences, type References, restoreDefinitions, restoreReferences } from './inlineReferences';
import { keepFormatting, partHtml } from './keepFormatting';

/** A text on its way into the kit and back. All that the kit doesn't know, or writes in its own way, is dealt with here. */
export class KitText {
  /** For the kit. */
  readonly markdown: string;
  readonly bullet: '-' | '*' | '+';
  /** By the user. */
  isTouched = false;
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

  /** Takes what the kit has written, and answers it in the form of the text. Null: it is no edit, but what the kit makes of the text itself. */
  read(markdown: string): string | null {
    if (!this.isTouched) {
      this.opened = markdown;
      return null;
    }
    this.format ??= keepFormatting(this.original, this.clean(this.opened));
    this.latest = keepFileForm(this.format(this.clean(markdown)), this.latest, this.data);
    return this.latest;
  }

  private clean(markdown: string): string {
    return restoreReferences(restoreDefinitions(unescapeMarkdown(markdown)), this.references);
  }
}
