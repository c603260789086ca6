import type { Target } from '../browser/Target';

/** The paths of the files that the page keeps as the global `droppedFiles`. */
export async function readDroppedPaths(page: Target): Promise<string[]> {
  const { result: list } = await page.send('Runtime.evaluate', { expression: 'droppedFiles' });
  const { result: entries } = await page.send('Runtime.getProperties', { objectId: list.objectId!, ownProperties: true });
  const files = entries.flatMap(({ name, value }) => (/^\d+$/.test(name) && value?.objectId ? [value.objectId] : []));
  const answers = await Promise.all(files.map((objectId) => page.send('DOM.getFileInfo', { objectId })));
  return answers.map(({ path }) => path).filter(Boolean); // a picture out of a web page lies nowhere
}
