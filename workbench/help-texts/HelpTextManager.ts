import { load } from 'js-yaml';

export interface HelpText {
  /** From the block between two lines of hyphens at the start of the text. */
  metadata: Record<string, unknown>;
  markdown: string;
}

/** A markdown text, or the module that has it as its default export. */
type HelpTextSource = string | { default: string };

/** For a text that is read when somebody opens it. */
type LoadHelpText = () => Promise<HelpTextSource>;

export class HelpTextManager {
  private readonly helpTexts = new Map<string, HelpText | LoadHelpText>();

  registerHelpText(id: string, source: HelpTextSource | LoadHelpText): void {
    if (this.helpTexts.has(id)) throw new Error(`Help text already registered: ${id}`);
    this.helpTexts.set(id, typeof source === 'function' ? source : parseHelpText(source));
  }

  registerHelpTexts(sources: Record<string, HelpTextSource | LoadHelpText>): void {
    for (const [id, source] of Object.entries(sources)) this.registerHelpText(id, source);
  }

  helpTextIsRegistered(id: string): boolean {
    return this.helpTexts.has(id);
  }

  /** One that is read only when it is opened has to be loaded before. */
  getHelpText(id: string): HelpText {
    const helpText = this.find(id);
    if (typeof helpText === 'function') throw new Error(`The help text '${id}' is not loaded yet.`);
    return helpText;
  }

  async loadHelpText(id: string): Promise<HelpText> {
    const helpText = this.find(id);
    if (typeof helpText === 'function') this.helpTexts.set(id, parseHelpText(await helpText()));
    return this.getHelpText(id);
  }

  private find(id: string): HelpText | LoadHelpText {
    const helpText = this.helpTexts.get(id);
    if (!helpText) throw new Error(`Could not find help text with id: ${id}`);
    return helpText;
  }
}

function parseHelpText(source: HelpTextSource): HelpText {
  const text = typeof source === 'string' ? source : source.default;
  const [frontMatter, yaml = ''] = /^---\r?\n(.*?\r?\n)?---(?:\r?\n|$)/s.exec(text) ?? [];
  if (frontMatter === undefined) return { metadata: {}, markdown: text };
  return { metadata: yaml.trim() ? (load(yaml) as HelpText['metadata']) : {}, markdown: text.slice(frontMatter.length) };
}
