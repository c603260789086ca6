/*
 * Times what a keystroke and the storing of the layout cost the workbench with ten unsaved tabs,
 * once with 2 MB texts and once with single lines, then counts how often a text of 5 MB is stored
 * during typing. It runs from top to bottom and prints its figures beside their targets.
 */
import { TextDocumentModel } from '../extensions/text-editor/TextDocumentModel';
import { openWorkbench } from '../test/editors/openWorkbench';

const line = 'The order is paid, packed and on its way.\n';
/**
 * A line has 42 characters and repeat drops the fraction: 47,619 lines, 1,999,998 characters.
 */
const text = line.repeat(2_000_000 / line.length);
const paths = Array.from({ length: 10 }, (_, index) => `/w/${index}.txt`);
const large = await openTabs(text);
const small = await openTabs(line);

const times: { large: number[]; small: number[] } = { large: [], small: [] };
for (let key = 0; key < 400; key++) {
  // in turns, so that both meet the same load of the machine
  times.large.push(type(large, key));
  times.small.push(type(small, key));
}
const [largeTime, smallTime] = [getMedian(times.large), getMedian(times.small)];
console.log(`a keystroke in a 2 MB text beside nine more costs the workbench ${largeTime.toFixed(2)} ms (under 4)`);
console.log(`that is ${(largeTime - smallTime).toFixed(2)} ms more than in one line`);

/**
 * The keystroke before the clock starts gives each round something new to store, without counting
 * itself.
 */
const storeTimes = Array.from({ length: 20 }, (_, key) => {
  type(large, key);
  const start = performance.now();
  large.editors.storeLayoutNow();
  return performance.now() - start;
});
console.log(`storing it, with all ten unsaved, takes ${getMedian(storeTimes).toFixed(1)} ms, at most once in 250 ms`);

/** Counts how often a large text reaches the disk. */
class Slots extends Map<string, string> {
  largeTexts = 0;

  override set(name: string, stored: string): this {
    // The limit tells slots that hold the 5 MB text from small ones.
    if (stored.length > 1_000_000) this.largeTexts++;
    return super.set(name, stored);
  }
}

const slots = new Slots();
const huge = await openWorkbench({ '/w/huge.txt': '' }, slots);
for (let key = 0; key < 40; key++) {
  await huge.edit('file:///w/huge.txt', `${line.repeat(5_000_000 / line.length)}${key}`);
  await new Promise((resolve) => setTimeout(resolve, 100));
}
console.log(`5 MB of text are stored ${slots.largeTexts} times during 40 keys (at most 2)`);
process.exit();

async function openTabs(content: string) {
  const workbench = await openWorkbench(Object.fromEntries(paths.map((path) => [path, content])));
  // Leaves every tab with an unsaved change, which storing then has to include.
  for (const path of paths) await workbench.edit(`file://${path}`, `${content}edited`);
  const { editors } = workbench;
  const model = await editors.getEditorDocumentModel(editors.getFocusedEditorDocument()!, TextDocumentModel);
  return { editors, model, text: model.getText() };
}

/**
 * Appends the key to the same base text each time, so that the text changes with every key but
 * hardly grows.
 */
function type({ model, text }: Awaited<ReturnType<typeof openTabs>>, key: number): number {
  const typed = Buffer.from(`${text}${key}`).toString(); // one piece of memory, as a text area gives it
  const start = performance.now();
  model.setText(typed);
  return performance.now() - start;
}

/**
 * Sorts the given list in place.
 */
function getMedian(values: number[]): number {
  return values.sort((a, b) => a - b)[values.length >> 1]!;
}
