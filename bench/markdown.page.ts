/*
 * Compares the time a typed character takes in a document of 400 chapters with that in a document
 * of one. Both are open in the same rendered workbench and take turns for four rounds of 20 keys.
 * The ratio of the medians tells whether the cost of a key grows with the length of the text.
 */
import { createElement } from 'react';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { HalvekView } from '../components/frame/HalvekView';
import { Icon } from '../components/frame/Icon';
import { onLoad } from '../extensions/mdx-editor';
import { createPageRoot } from '../test/frame/createPageRoot';
import { createTestHalvek } from '../test/workbench/createTestHalvek';

/**
 * Has exactly one second-level heading, so that the number of headings in the page tells which
 * document is shown.
 */
const chapter = (number: number) => `## Chapter ${number}

A paragraph with **bold text** and [a link](https://example.com/${number}).

- one
- two

| a | b |
|---|---|
| 1 | ${number} |

`;
const chapters = Array.from({ length: 400 }, (_, number) => chapter(number));

test('a key in a long markdown document', async () => {
  await page.viewport(1024, 700);
  const { halvek } = createTestHalvek({ files: { '/w/long.md': chapters.join(''), '/w/short.md': chapters[0]! } });
  halvek.icons.setComponent(Icon);
  createPageRoot('height: 700px').root.render(createElement(HalvekView, { quarrow: halvek }));
  await halvek.initialize(async () => onLoad(halvek));
  const times: Record<string, number[]> = { long: [], short: [] };
  for (let round = 0; round < 4; round++) {
    // in turns, so that both meet the same load of the machine
    for (const [name, noted] of Object.entries(times)) {
      halvek.editors.focusOrOpenEditorDocument(`file:///w/${name}.md`);
      const getContent = () => document.querySelector<HTMLElement>('.documentation-mdx-editor__content');
      await expect.poll(() => getContent()?.querySelectorAll('h2').length).toBe(name === 'long' ? chapters.length : 1);
      const content = getContent()!;
      content.focus();
      // The caret goes behind the second character of the first paragraph, so nearly all of the
      // long document lies after it.
      getSelection()!.collapse(content.querySelector('p span')!.firstChild, 2);
      await rest();
      for (let key = 0; key < 20; key++) {
        const start = performance.now();
        document.execCommand('insertText', false, 'x');
        await nextFrame();
        noted.push(performance.now() - start);
      }
      await rest();
    }
  }
  const [long, short] = [getMedian(times.long!), getMedian(times.short!)];
  console.log(`a key in 400 chapters takes ${long.toFixed(0)} ms, ${(long / short).toFixed(1)} times as long as in one (under 2)`);
}, 600_000);

const rest = () => new Promise((resolve) => setTimeout(resolve, 1500));
/**
 * The callback of the frame runs before the browser paints, and the timer set in it runs
 * afterwards. The measured time thus includes layout and drawing, not just the handling of the
 * key.
 */
const nextFrame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
/**
 * Sorts the given array in place. Of the 80 values per document it takes the one at index 40, the
 * upper of the two in the middle.
 */
const getMedian = (values: number[]): number => values.sort((a, b) => a - b)[values.length >> 1]!;
