const texts = import.meta.glob<string>('./texts/*.md', { query: '?raw', import: 'default' });
const pictures = import.meta.glob<string>('./pictures/*', { query: '?url', import: 'default', eager: true });

/** The texts name their pictures as files beside them. */
export async function loadHelpText(name: string): Promise<string> {
  const text = await texts[`./texts/${name}.md`]!();
  return text.replace(/\((pictures\/[^)]+)\)/g, (_link, file: string) => `(<${pictures[`./${file}`]}>)`);
}
