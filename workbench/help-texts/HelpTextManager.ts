import { load } from 'js-yaml';

export interface HelpText {
  /** From the block between two lines of hyphens at the start of the text. */
  metadata: Record<string, unknown>;
  markdown: string;
}

/** A markdown text, or the module that has it as its default export. */
export type HelpTextSource = string | { default: string };

export class HelpTextManager {
  private readonly helpTexts = new Map<string, HelpText>();

  registerHelpText(id: string, source: HelpTextSource): void {
    if (this.helpTexts.has(id)) throw new Error(`Help text already registered: ${id}`);
    this.helpTexts.set(id, parseHelpText(typeof source === 'string' ? source : source.default));
  }

  registerHelpTexts(sources: Record<string, HelpTextSource>): void {
    for (const [id, source] of Object.entries(sources)) this.registerHelpText(id, source);
  }

  helpTextIsRegistered(id: string): boolean {
    return this.helpTexts.has(id);
  }

  getHelpText(id: string): HelpText {
    const helpText = this.helpTexts.get(id);
    if (!helpText) throw new Error(`Could not find help text with id: ${id}`);
    return helpText;
  }
}

function parseHelpText(text: string): HelpText {
  const [frontMatter, yaml = ''] = /^---\r?\n(.*?\r?\n)?---(?:\r?\n|$)/s.exec(text) ?? [];
  if (frontMatter === undefined) return { metadata: {}, markdown: text };
  return { metadata: yaml.trim() ? (load(yaml) as HelpText['metadata']) : {}, markdown: text.slice(frontMatter.length) };
}
