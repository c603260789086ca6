/*
 * Drives the markdown editor in a browser as a user would, with clicks, keys and pastes, and
 * checks the text that ends up in the saved file. All tests but the last go through `open`, which
 * builds a workbench from a record of files, shows it and opens `/w/a.md`; its `save` writes the
 * document and reads the file back. Another program is played by `files.write` on the same files.
 * The editor takes up clicks, keys and outside changes with a delay, so tests wait for something
 * visible before they go on typing.
 */
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { findDocumentText } from '../../components/code-editor/findDocumentText';
import { HalvekView } from '../../components/frame/HalvekView';
import { Icon } from '../../components/frame/Icon';
import { onLoad } from '../../extensions/mdx-editor';
import { createPageRoot } from '../frame/createPageRoot';
import { createTestHalvek } from '../workbench/createTestHalvek';

// large, and loaded piece by piece here: that may take longer than a test
beforeAll(async () => {
  // The result is not needed: once evaluated, the module comes from the cache, and the time limit
  // of the first test isn't spent on loading it.
  await import('../../components/markdown-editor/MarkdownKit');
});

const uri = 'file:///w/a.md';
/**
 * Has one of each kind of block, with braces, tags and escapes both in prose and in code, where
 * they mean different things. The change from `-` to `*` is what makes two lists of neighbouring
 * entries. A doubled backslash here is a single one in the file.
 */
const text = `# Title
A line with {braces}, <b>tags</b> and \\{ an escape.

- one
- two

* another list

> a quote with \`code {x} <y>\`

\`\`\`js
if (a) {
    b('\\{');
}
\`\`\`

| a | b |
|---|---|
| 1 | cell |

    indented <code>

See [the docs][d].

[d]: https://docs.example "Docs"

One line,  
and a note[^1] with the last word.

[^1]: https://notes.example
`;

/**
 * Resolves only once the editable text is on the page, so callers can click at once. The record
 * has to contain `/w/a.md`, since that is the document opened and the one `save` reads back,
 * whatever else is in it.
 */
async function open(files: Record<string, string | Uint8Array>) {
  await page.viewport(1024, 700);
  const workbench = createTestHalvek({ files: files as Record<string, string> });
  const { halvek } = workbench;
  halvek.icons.setComponent(Icon);
  createPageRoot('height: 700px').root.render(<HalvekView quarrow={halvek} />);
  // The extension is loaded before the document is opened, so that its editor is there to take the
  // markdown file.
  await halvek.initialize(async () => onLoad(halvek));
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(uri);
  const content = page.getByRole('textbox', { name: 'editable markdown' });
  await expect.element(content).toBeInTheDocument();
  return {
    ...workbench,
    editorDocument,
    content: content.element() as HTMLElement,
    // Returns what the file holds after saving, not what the editor shows, so blanks or line ends
    // changed on the way to the file are noticed.
    async save() {
      await halvek.editors.saveEditorDocument(editorDocument);
      return workbench.files.texts.get('/w/a.md');
    },
  };
}

/**
 * Sends a made-up paste event to whatever has the focus, so a test must focus the text first. It
 * bubbles and can be cancelled like a real one, which lets the editor handle it and suppress the
 * default.
 */
function paste(data: DataTransfer) {
  document.activeElement!.dispatchEvent(new ClipboardEvent('paste', { clipboardData: data, bubbles: true, cancelable: true }));
}

test('everything is shown as what it is, and a changed word changes only that word in the file', async () => {
  const { content, editorDocument, save } = await open({ '/w/a.md': text });
  // Code blocks get an editor of their own that appears later than the rest, hence the polling.
  // `textContent` joins the lines without breaks.
  await expect.poll(() => content.querySelector('.cm-content')?.textContent).toBe("if (a) {    b('\\{');}");
  expect(content.querySelector('blockquote')?.textContent).toBe('a quote with code {x} <y>');
  expect(content.querySelector('blockquote code')).not.toBeNull();
  expect(content.querySelector('table')?.textContent).toContain('cell');
  expect(content.textContent).toContain('A line with {braces}, <b>tags</b> and { an escape.');
  await userEvent.click(page.getByText('the last word.'));
  // Placing the cursor alone must not count as an edit, or looking at a file would be enough to
  // mark it as changed.
  expect(editorDocument.hasUnsavedChanges).toBe(false);
  await userEvent.keyboard('{End}'); // by itself: the editor hears of the new place a moment later
  await userEvent.keyboard('{Backspace}! ');
  // Backspace takes the full stop, `!` replaces it, and the blank typed behind it is not written
  // at the end of the paragraph. Comparing the whole text shows that no other notation was
  // rewritten.
  expect(await save()).toBe(text.replace('last word.', 'last word!'));
});

// Each row has a notation that writing the whole document anew could easily change, such as `[X]`,
// repeated `1.` or mixed line ends. Without a third entry the expected file is the old one with an
// exclamation mark after the first `word`: `- [ ] the last word` becomes `- [ ] the last word!`.
// The last row names its result, because there the edited paragraph moves above the inner lists.
test.each<[what: string, before: string, after?: string]>([
  ['an address in the same paragraph', 'http://wiki/_a_/page?id=12&lang=de, https://x.example/~b?t=ab==, AT&T, 5 = 3, the last word'],
  ['addresses below two lists', '* one\n\n- [ ] two\n\nSee [r].\n\nThen the last word\n\n[r]: https://x.example "Title"\n'],
  [
    'the form of its paragraph, and HTML beside a list',
    '<!-- toc -->\n* [One](#one)\n<!-- /toc -->\n\nOne\n===\nAn _old_ [`form`][d],\\\n[![Badge][b]][d] and the last word\n\n[d]: https://x.example\n[b]: b.png\n',
  ],
  ['the marks of its tasks', '- [X] one\n- [ ] the last word\n- [X] three\n'],
  ['the entries of its list that are no tasks', '- [ ] the last word\n- two\n- three\n'],
  ['the numbers and blanks of its list', '1. One\n1. two\n\n    - _three_\n\n1. the last word\n'],
  ['the columns of its table', 'a|b\n-|-\none|the last word\nthree|*four*\n'],
  ['the line ends of each line', 'One\r\n\r\nthe last word\n\ntwo\r\n'],
  [
    'all parts of a list entry',
    '* One\n  * two\n\n  1. three\n\n  the last word\n',
    '* One\n\n  the last word!\n  * two\n  1. three\n', // where inner lists can only be last
  ],
])('an edit leaves %s', async (_what, before, after = before.replace('word', 'word!')) => {
  const { save } = await open({ '/w/a.md': before });
  const place = page.getByText('the last word');
  await userEvent.click(place);
  await userEvent.keyboard('{End}');
  await userEvent.keyboard('!');
  expect(await save()).toBe(after);
});

test('the metadata of a file are no part of its text', async () => {
  const metadata = '---\r\ntitle: Notes\r\ntags: [a, b]\r\n---\r\n\r\n';
  const { content, save } = await open({ '/w/a.md': `${metadata}One\r\n` });
  await userEvent.click(content);
  // Selecting everything reaches only the body. The replaced text is `One`, while the block
  // between the dashes, its `\r\n` and the blank line after it have to come back unchanged.
  await userEvent.keyboard('{Control>}a{/Control}');
  await userEvent.keyboard('Two');
  expect(await save()).toBe(`${metadata}Two\r\n`);
});

test('what is typed stands so in the file', async () => {
  const { content, save } = await open({ '/w/a.md': '' });
  const typed =
    'See http://wiki/page?id=12&lang=de, https://x.example/a_b~c?d=e&f=g, AT&T, 5 = 3, x == 5, 2 * 3, a <b, order_id, ~5 min, [1], https://x.example ';
  await userEvent.click(content);
  // `[` opens a key name in `keyboard`, and doubling it types a single one. The sample has just
  // one, so replacing the first is enough.
  await userEvent.keyboard(typed.replace('[', '[['));
  expect(await save()).toBe(typed.trimEnd());
});

test('blanks that begin an entry leave it and what is below it as they are', async () => {
  const { save } = await open({ '/w/a.md': '> * [ ] one two\n>   * three\n' });
  await userEvent.click(page.getByText('one two'));
  // Three steps from the start put the cursor between `one` and ` two`. Enter then leaves the
  // second entry beginning with a blank, and another one is typed before it; neither may reach the
  // file, nor may `three` lose its place below the entry.
  await userEvent.keyboard('{Home}{ArrowRight>3/}');
  await userEvent.keyboard('{Enter} ');
  expect(await save()).toBe('> * [ ] one\n> * [ ] two\n>   * three\n');
});

test.each(['> * [ ] one two\n> * [ ] three\n', '- Three\n    - one two\n    - four\n', '* Three\n\nFour\n\n- [five](#five)\n- one two\n'])(
  'Enter parts an entry of %j, and leaves the others as they are',
  async (before) => {
    const { save } = await open({ '/w/a.md': before });
    await userEvent.click(page.getByText('one two'));
    await userEvent.keyboard('{Home}{ArrowRight>3/}');
    await userEvent.keyboard('{Enter}');
    // `$1` repeats what precedes the text on its line, so the new entry gets the same indent and
    // marker: `    - one two` becomes `    - one` and `    - two`. For a task this includes the
    // empty box.
    expect(await save()).toBe(before.replace(/(.*)one two/, '$1one\n$1two'));
  },
);

test('what is typed over a whole text has its line ends', async () => {
  const { save } = await open({ '/w/a.md': 'One\r\n\r\ntwo\r\n' });
  await userEvent.click(page.getByText('two'));
  await userEvent.keyboard('{Control>}a{/Control}3');
  // The old text is gone entirely, yet its `\r\n` has to survive as the line end of the file, also
  // for the paragraph added next.
  expect(await save()).toBe('3\r\n');
  await userEvent.keyboard('{Enter}4');
  expect(await save()).toBe('3\r\n\r\n4\r\n');
});

test('who selects a line by three clicks and types leaves the next one as it is', async () => {
  const { save } = await open({ '/w/a.md': 'One\n\n- two\n- three\n' });
  for (const line of ['One', 'two']) {
    // A triple click often makes the browser extend the selection to the start of the next block.
    // Typing over such a selection would pull `three` into the replaced entry.
    await userEvent.tripleClick(page.getByText(line));
    await userEvent.keyboard('New');
  }
  expect(await save()).toBe('New\n\n- New\n- three\n');
});

test('the text takes clicks beside its lines and between them, also far below', async () => {
  const { content } = await open({ '/w/a.md': 'line\n\n'.repeat(60) });
  // Widened only after opening, to leave room beside the lines at the right edge.
  await page.viewport(1600, 700);
  const last = content.lastElementChild!;
  // Has to come before measuring, since both the rectangle and `elementFromPoint` count from the
  // visible area.
  last.scrollIntoView();
  const { left, top } = last.getBoundingClientRect();
  const { right } = content.closest('.mdxeditor')!.getBoundingClientRect();
  // The first point lies 5 pixels above the last paragraph, in the gap between two, the second far
  // to its right. Both have to hit the editable element itself, as a wrapper there would swallow
  // the click.
  for (const [x, y] of [
    [left, top - 5],
    [right - 30, top + 5],
  ] as const)
    expect(document.elementFromPoint(x, y)).toBe(content);
});

test.each(['two', 'inner', 'more', 'cell', 'code'])('typing at "%s" goes on there once another program changes the file', async (word) => {
  const before =
    'One\n\n* **1**\n* two\n  * inner\n  * last\n* three\n\nhttps://x.org more  \nwords\n\n| a |\n| - |\n| cell |\n\n```js\ncode\n```\n';
  // Changes nearly everything around the cursor at once: list markers, the dashes of the table, a
  // neighbouring entry, and text before and after. `more  ` followed by a line becomes `more`, an
  // empty line and `words`, so one paragraph with a hard break turns into two.
  const after = `New\n\n${before.replaceAll('* ', '- ').replace('| - |', '| ---- |').replace('three', 'four').replace('more  ', 'more\n')}\nfive\n`;
  const { files, save } = await open({ '/w/a.md': before });
  await userEvent.click(page.getByText(word, { exact: true }));
  await userEvent.keyboard('{End}');
  files.write('/w/a.md', after);
  // Typing before the new text has arrived would test an ordinary conflict rather than the
  // cursor's way into the changed document.
  await expect.element(page.getByText('New')).toBeVisible();
  await userEvent.keyboard('!');
  expect(await save()).toBe(after.replace(word, `${word}!`));
  // The first undo takes back the `!`. The second must not go on to remove what the other program
  // wrote, so the file still equals `after`.
  await userEvent.keyboard('{Control>}zz{/Control}');
  expect(await save()).toBe(after);
});

test.each(['One', 'two', 'cell', 'code'])('typing at "%s" goes on there once another program changes the order', async (word) => {
  const blocks = ['One', 'two', '| cell |\n| --- |', '```js\ncode\n```'];
  const { files, save } = await open({ '/w/a.md': blocks.join('\n\n') });
  await userEvent.click(page.getByText(word, { exact: true }));
  await userEvent.keyboard('{End}');
  // `reverse` changes `blocks` itself, which is why the file was written from it beforehand. `New`
  // comes last and serves as the sign that the new order is on the page.
  const after = [...blocks.reverse(), 'New'].join('\n\n');
  files.write('/w/a.md', after);
  await expect.element(page.getByText('New')).toBeVisible();
  await userEvent.keyboard('!');
  expect(await save()).toBe(after.replace(word, `${word}!`));
});

test('entries that another program moves into an inner list are there once', async () => {
  const { content, files, save } = await open({ '/w/a.md': '- One\n- two\n  - three\n- four\n' });
  const after = '- One\n  - two\n    - three\n  - four\n';
  files.write('/w/a.md', after);
  // Only `three` lies three levels deep afterwards, so exactly one match means that the moved
  // entries were not added a second time.
  await expect.poll(() => content.querySelectorAll('li li li').length).toBe(1);
  await userEvent.click(page.getByText('four'));
  await userEvent.keyboard('{End}!');
  expect(await save()).toBe(after.replace('four', 'four!'));
});

const equalEntries = Array<string>(60).fill('- same');

// With sixty equal entries, text alone can't tell which one had the cursor. An entry added at the
// top moves index 29 to 30, and the `!` has to appear there. In the second row the first entry is
// replaced and one is appended, so the index stays 1.
test.each<[what: string, before: string[], index: number, after: string[], indexAfter: number]>([
  ['one of many equal entries', equalEntries, 29, ['- New', ...equalEntries], 30],
  ['the last entry', ['- One', '- two'], 1, ['- New', '- two', '- three'], 1],
])('typing in %s goes on there once another program changes the list', async (_what, before, index, after, indexAfter) => {
  const { content, files, save } = await open({ '/w/a.md': before.join('\n') });
  await userEvent.click(content.querySelectorAll('li')[index]!);
  await userEvent.keyboard('{End}');
  files.write('/w/a.md', after.join('\n'));
  await expect.element(page.getByText('New')).toBeInTheDocument();
  await userEvent.keyboard('!');
  expect(await save()).toBe(after.with(indexAfter, `${after[indexAfter]}!`).join('\n'));
});

test.each([
  ['a paragraph that has just begun', '{Enter}', 'One\n\n!'],
  ['the blank behind a word', ' ', 'One !'],
])('%s stays when another program changes the file', async (_what, key, expected) => {
  const { files, save } = await open({ '/w/a.md': 'One\n\ntwo\n' });
  await userEvent.click(page.getByText('One'));
  await userEvent.keyboard('{End}');
  await userEvent.keyboard(key);
  // Saved first, so that the outside change meets a document without unsaved edits. The new
  // paragraph or the trailing blank exists only in the editor at this point, and simply loading
  // the file again would lose it before `!` is typed.
  await save();
  files.write('/w/a.md', 'New\n\nOne\n\n2\n');
  await expect.element(page.getByText('New')).toBeVisible();
  await userEvent.keyboard('!');
  expect(await save()).toBe(`New\n\n${expected}\n\n2\n`);
});

test('a click beside two tables writes between them, and one on a picture behind it', async () => {
  const table = '| a |\n| - |\n| b |\n';
  // The picture is part of the address, so it needs no file, and its fixed size of 99 by 99 makes
  // the click position below reliable.
  const picture = `![x](data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="99" height="99"/>')})`;
  const { content, save } = await open({ '/w/a.md': `One\n\n${table}\n${table}\n${picture}\n` });
  await expect.poll(() => content.querySelectorAll('table').length).toBe(2);
  // The second child is the first table, behind the paragraph `One`. The click goes 5 pixels above
  // its lower edge at the far right, and is expected to open a paragraph between the tables.
  const [box, first] = [content, content.children[1]!].map((element) => element.getBoundingClientRect()) as [DOMRect, DOMRect];
  await userEvent.click(content, { position: { x: box.width - 5, y: first.bottom - box.top - 5 } });
  await userEvent.keyboard('two');
  await userEvent.click(page.getByRole('img', { name: 'x' }), { position: { x: 5, y: 90 } });
  await userEvent.keyboard('three');
  expect(await save()).toBe(`One\n\n${table}\ntwo\n\n${table}\n${picture}three\n`);
});

test('a selection stays when a click beside a table extends it or asks for its menu', async () => {
  const { content } = await open({ '/w/a.md': 'One\n\n| a |\n| - |\n| b |\n\ntwo\n' });
  await expect.poll(() => content.querySelectorAll('table').length).toBe(1);
  const [box, table] = [content, content.children[1]!].map((element) => element.getBoundingClientRect()) as [DOMRect, DOMRect];
  const position = { x: box.width - 5, y: table.bottom - box.top - 5 };
  await userEvent.click(page.getByText('two'));
  await userEvent.keyboard('{End}');
  // With Shift the click extends the selection that starts behind `two`, up to the table, so `two`
  // must be part of it. The right click at the same place then has to leave that selection alone.
  await userEvent.click(content, { position, modifiers: ['Shift'] });
  expect(getSelection()!.toString()).toContain('two');
  await userEvent.click(content, { position, button: 'right' });
  expect(getSelection()!.toString()).toContain('two');
});

test('a click on the number of a line of code writes there, and one just below the code behind it', async () => {
  const { content, save } = await open({ '/w/a.md': 'One\n\n```js\ntwo\nthree\n```\n' });
  await userEvent.click(page.getByText('One'));
  // The line numbers exist only once the code editor is drawn.
  await expect.poll(() => content.querySelectorAll('.cm-line').length).toBe(2);
  // This is the number in the margin, as the text itself contains no `2`. Clicking it puts the
  // cursor at the start of that line, so `three` becomes `3, three`.
  await userEvent.click(page.getByText('2', { exact: true }));
  await userEvent.keyboard('3, ');
  const code = content.children[1]!;
  // 5 pixels above the lower edge of the block is below its last line. The letters go into a new
  // paragraph behind the block, not into the code.
  await userEvent.click(code, { position: { x: 100, y: code.clientHeight - 5 } });
  await userEvent.keyboard('four');
  expect(await save()).toBe('One\n\n```js\ntwo\n3, three\n```\n\nfour\n');
});

test('an undo outside of code shows it as it stands in the file then', async () => {
  const { content, save } = await open({ '/w/a.md': 'One\n\n```js\ntwo\n```\n' });
  const readCode = () => content.querySelector('.cm-content')?.textContent;
  await userEvent.click(page.getByText('two', { exact: true }));
  await userEvent.keyboard('3');
  await userEvent.click(page.getByText('One'));
  // Read instead of written out, because where the click put the cursor within `two` is left open.
  // The redo has to bring back this same text.
  const edited = readCode();
  // The focus is in the paragraph by now, so the undo comes from outside the code editor, which
  // still has to show the older text.
  await userEvent.keyboard('{Control>}z{/Control}');
  await expect.poll(readCode).toBe('two');
  expect(await save()).toBe('One\n\n```js\ntwo\n```\n');
  await userEvent.keyboard('{Control>}y{/Control}');
  await expect.poll(readCode).toBe(edited);
});

test.each([
  ['code', 'One'],
  ['code', 'code'],
  ['cell', 'One'],
])('after an undo of "%s" the next letters go where the cursor is, at "%s"', async (edited, word) => {
  const { content, save } = await open({ '/w/a.md': '# Title\n\nOne\n\n| cell |\n| --- |\n\n```js\ncode\n```\n' });
  await userEvent.click(page.getByText('cell', { exact: true }));
  await userEvent.click(page.getByText(edited, { exact: true }));
  await userEvent.keyboard('{End}2');
  await save();
  if (word !== edited) await userEvent.click(page.getByText(word));
  const undo = page.getByRole('radio', { name: 'Undo' });
  await userEvent.click(undo);
  await expect.poll(() => content.textContent).not.toContain(`${edited}2`);
  // A single undo takes back the whole edit, and the button is disabled afterwards. `force` is
  // then needed, since a click otherwise waits for the button to be enabled.
  await expect.element(undo).toBeDisabled();
  await userEvent.click(undo, { force: true }); // in a hurry
  await userEvent.keyboard('!');
  const line = String(await save())
    .split('\n')
    .find((text) => text.includes('!'));
  // Only the line that got the `!` matters, not the place within it: both `One!` and `On!e` give
  // `One`. A cursor that had jumped to the title or another block would give a different line.
  expect(line?.replace('!', '')).toBe(word);
});

test('what is typed while a line across the page is selected goes behind it', async () => {
  const { content, save } = await open({ '/w/a.md': 'One\n\n---\n\ntwo\n' });
  await userEvent.click(content.querySelector('hr')!);
  await userEvent.keyboard('and ');
  expect(await save()).toBe('One\n\n---\n\nand two\n');
});

test('a link stays one when its words get brackets', async () => {
  const { save } = await open({ '/w/a.md': '[one](https://x.example/) two' });
  await userEvent.click(page.getByText('one'));
  await userEvent.keyboard('{Home}{ArrowRight}[[1][[^2]');
  // Doubled `[` are single ones again. The typed brackets are escaped in the file, as `[1]` and
  // `[^2]` could otherwise be read as a reference and a footnote inside the link.
  expect(await save()).toBe(String.raw`[o\[1\]\[^2\]ne](https://x.example/) two`);
});

test('links lead to the files that they name, and their box goes with the tab', async () => {
  const { halvek } = await open({ '/w/a.md': '[one](b.md#part) [two](../c%20d/e.md) [three](https://x.example/)', '/w/b.md': '' });
  const calls: string[] = [];
  for (const command of ['std.editor.focusOrOpenDocument', 'std.editor.openUrlInBrowser'])
    halvek.commands.register(command, (address: string) => void calls.push(address));
  const box = page.getByTestId('link-dialog-preview');
  for (const [name, link] of [
    ['one', 'b.md#part'],
    ['two', '../c%20d/e.md'],
    ['three', 'https://x.example/'],
  ] as const) {
    await userEvent.click(page.getByText(name));
    await userEvent.click(box.getByText(link));
  }
  await userEvent.click(page.getByText('one'), { modifiers: ['Control'] });
  // Addresses are resolved against the folder `/w`: `#part` is dropped, and `../c%20d/e.md`
  // becomes `/c d/e.md` with its blank decoded. The last one comes from the click with Control,
  // which needs no box.
  expect(calls).toEqual(['file:///w/b.md', 'file:///c d/e.md', 'https://x.example/', 'file:///w/b.md']);
  halvek.editors.focusOrOpenEditorDocument('file:///w/b.md');
  await expect.element(box).not.toBeInTheDocument();
  halvek.editors.focusOrOpenEditorDocument(uri);
  await expect.element(box).toBeInTheDocument();
});

test('tasks and code take letters where one clicks, and keys of the workbench work there', async () => {
  const { halvek, content, editorDocument, files } = await open({ '/w/a.md': '# Title\n\n- [ ] One\n\n```js\ntwo\n```\n' });
  halvek.commands.register('test.save', () => halvek.editors.saveEditorDocument(editorDocument));
  halvek.keybindings.registerKeyBindings({ client: '*', os: '*', bindings: { body: { 'ctrl-s': 'test.save' } } });
  await userEvent.click(page.getByText('One'));
  await userEvent.keyboard('{End}!');
  // At 200 pixels the click is beside the words but still on the entry, and puts the cursor behind
  // `One!`.
  await userEvent.click(content.querySelector('li')!, { position: { x: 200, y: 10 } });
  await userEvent.keyboard(' More');
  await expect.poll(() => content.querySelector('.cm-line')).not.toBeNull();
  await userEvent.click(content.querySelector('.cm-line')!);
  await userEvent.keyboard('{End}!{Control>}s{/Control}');
  // `save` is not called here: the file can only change through the key binding, pressed while the
  // code editor has the focus.
  await expect.poll(() => files.texts.get('/w/a.md')).toBe('# Title\n\n- [ ] One! More\n\n```js\ntwo!\n```\n');
});

test('text in a table cell is kept and saved without leaving the cell, and stays when another program changes the table', async () => {
  const { save, files, editorDocument } = await open({ '/w/a.md': text });
  await userEvent.click(page.getByText('cell'));
  await userEvent.keyboard('{End}');
  // Each poll types another `!`, so their number is not known. That is why the checks below look
  // for a part of the text only.
  const type = () => userEvent.keyboard('!').then(() => editorDocument.data.current);
  await expect.poll(type).toContain('cell!'); // without a pause
  await userEvent.keyboard('.');
  expect(await save()).toContain('!.');
  // Left unsaved on purpose. When the file then changes outside, there is a conflict, and the
  // editor has to report it and keep `!.?` instead of loading the table anew.
  await userEvent.keyboard('?');
  files.write('/w/a.md', text.replace('| 1 |', '| 2 |'));
  await expect.element(page.getByText('File was changed', { exact: true })).toBeVisible();
  expect(editorDocument.data.current).toContain('!.?');
});

test('the first paste into an empty file is saved', async () => {
  const { content, save } = await open({ '/w/a.md': '' });
  content.focus();
  const data = new DataTransfer();
  data.setData('text/plain', 'pasted\t'); // as a table with an empty last column has it
  paste(data);
  // The tab is kept on the page but is not written at the end of the file.
  await expect.poll(() => content.textContent).toBe('pasted\t');
  expect(await save()).toBe('pasted');
});

test('a click below the text writes at its end, the cursor outlasts another field, and Tab leads on without an edit', async () => {
  const { content, editorDocument, save } = await open({ '/w/a.md': 'One' });
  const { left, top, width } = content.getBoundingClientRect();
  expect(document.elementFromPoint(left + width / 2, top + 300)).toBe(content);
  await userEvent.click(content, { position: { x: width / 2, y: 300 } });
  await userEvent.keyboard(' two');
  const field = document.body.appendChild(document.createElement('input'));
  // Filling the field takes the focus from the text. After `content.focus()` the letters must go
  // on behind `two`, not at the start.
  await userEvent.fill(field, 'x');
  field.remove();
  content.focus();
  await userEvent.keyboard(' three');
  expect(await save()).toBe('One two three');
  await userEvent.keyboard('{Tab}');
  expect(content.contains(document.activeElement)).toBe(false);
  expect([await save(), editorDocument.hasUnsavedChanges]).toEqual(['One two three', false]);
});

test.each([
  ['{End}', '{Tab}', '- one\n  - two\n- three\n'],
  ['{Shift>}{ArrowDown}{/Shift}', '{Tab}', '- one\n  - two\n  - three\n'],
  ['{End}', '{Tab}{Shift>}{Tab}{/Shift}', '- one\n- two\n- three\n'],
  ['{Control>}a{/Control}', '{Tab}', '- one\n- two\n- three\n'], // the first entry has none to belong to
])('in a list, %s and then %s only indents', async (place, keys, expected) => {
  const { content, save } = await open({ '/w/a.md': '- one\n- two\n- three\n' });
  await userEvent.click(page.getByText('two'));
  await userEvent.keyboard(place); // by itself: the editor hears of it a moment later
  await userEvent.keyboard(keys);
  expect(await save()).toBe(expected);
  // Counts the nested entries on the page against those expected: `- one\n  - two\n  - three\n`
  // splits into three parts at `  -`, so two entries must be nested.
  expect(content.querySelectorAll('li li').length).toBe(expected.split('  -').length - 1);
});

test('after another tab was shown the cursor is where it was, and edits can be taken back', async () => {
  const { halvek, content, save } = await open({ '/w/a.md': 'One', '/w/b.md': '' });
  await userEvent.click(content);
  await userEvent.keyboard('{End} two');
  halvek.editors.focusOrOpenEditorDocument('file:///w/b.md');
  // Waiting for the old view to leave the page makes sure that the tab was really switched, and
  // not just asked for.
  await expect.poll(() => content.isConnected).toBe(false);
  halvek.editors.focusOrOpenEditorDocument(uri);
  await expect.poll(() => document.activeElement).toBe(content);
  await userEvent.keyboard('!');
  expect(await save()).toBe('One two!');
  // The undo steps reach back to edits made before the tab was switched, and end at the text as it
  // was opened.
  await userEvent.keyboard('{Control>}zzzz{/Control}');
  expect(await save()).toBe('One');
});

test('a list that a key opens right after a word has the next letters', async () => {
  const { halvek, content, save } = await open({ '/w/a.md': 'One' });
  halvek.commands.register('test.showList', () => halvek.quickJump.show({ prompt: 'Find', entries: [] }));
  halvek.keybindings.registerKeyBindings({ client: '*', os: '*', bindings: { body: { 'ctrl-l': 'test.showList' } } });
  await userEvent.click(content);
  // Sent in one go, so the shortcut arrives while the last letters may still be on their way into
  // the document. They must be saved, and `find` must land in the list.
  await userEvent.keyboard('{End} two{Control>}l{/Control}');
  const list = page.getByRole('combobox', { name: 'Find' });
  await expect.element(list).toBeInTheDocument();
  await userEvent.keyboard('find');
  await expect.element(list).toHaveValue('find');
  expect(await save()).toBe('One two');
});

test('pictures of the same name lie beside the document, which names them relative to itself', async () => {
  const { content, save, files } = await open({ '/w/a.md': 'x', '/w/a b.png': 'there already' });
  await userEvent.click(content);
  const data = new DataTransfer();
  for (const part of ['1', '2']) data.items.add(new File([part], 'a b.png', { type: 'image/png' }));
  paste(data);
  // Saving is repeated until both names are in the text; the `s` flag lets them stand on different
  // lines. `a b.png` is taken, so the pictures get `_1` and `_2`, and blanks become `%20` in the
  // links.
  await expect.poll(save).toMatch(/a%20b_1\.png.*a%20b_2\.png/s);
  expect(await save()).toMatch(/\(\.\/a%20b_1\.png\)/);
  expect(['/w/a b.png', '/w/a b_1.png', '/w/a b_2.png'].map((path) => files.texts.get(path))).toEqual([
    'there already',
    new TextEncoder().encode('1'),
    new TextEncoder().encode('2'),
  ]);
});

test('a file that is no UTF-8 text can only be read: saving would damage it', async () => {
  // U+FFFD is what decoding puts in place of bytes that are not UTF-8. The original bytes are lost
  // by then, so writing the text back could not restore them.
  const { content } = await open({ '/w/a.md': 'caf\uFFFD' });
  expect(content.isContentEditable).toBe(false);
});

// `open` is of no use here, as it waits for the editable text, which does not appear. Each of the
// 800 entries is indented by two more blanks than the one before, so each lies inside the last.
test('lists that are nested too deeply for the kit are shown as plain text', async () => {
  await page.viewport(1024, 700);
  const { halvek } = createTestHalvek({
    files: { '/w/a.md': Array.from({ length: 800 }, (_, depth) => `${'  '.repeat(depth)}- x`).join('\n') },
  });
  halvek.icons.setComponent(Icon);
  createPageRoot('height: 700px').root.render(<HalvekView quarrow={halvek} />);
  await halvek.initialize(async () => onLoad(halvek));
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(uri);
  await expect.element(page.getByText('nested too deeply')).toBeInTheDocument();
  await expect.poll(() => findDocumentText(editorDocument)).not.toBeNull(); // for the menu of the window
});
