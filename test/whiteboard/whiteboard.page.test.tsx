/*
 * Drives the whiteboard editor in a browser page with key presses and drags, over files held in
 * memory. open builds and draws a workbench with two boards, a and b; show brings one of them up
 * and waits for focus, which draw and pressCtrl rely on to reach the right board. Results are read
 * from the saved file text, or from the document's current data where unsaved changes matter.
 * Effects that arrive later are polled instead of checked once.
 */
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { HalvekView } from '../../components/frame/HalvekView';
import { Icon } from '../../components/frame/Icon';
import { onLoad as loadStd } from '../../extensions/std';
import { onLoad as loadWhiteboard } from '../../extensions/whiteboard-editor';
import { WhiteboardDocumentModel } from '../../extensions/whiteboard-editor/WhiteboardDocumentModel';
import { createPageRoot } from '../frame/createPageRoot';
import { createTestHalvek } from '../workbench/createTestHalvek';

// large, and loaded piece by piece here: that may take longer than a test
beforeAll(async () => {
  await import('../../extensions/whiteboard-editor/WhiteboardRenderer');
});

/** As another program may write it: without most of what the component adds. */
const writeBoard = (type: string) =>
  JSON.stringify({ type: 'excalidraw', elements: [{ id: 'a', type, x: 0, y: 0, width: 90, height: 90, version: 7 }] });

/**
 * The text goes into the file as it is, so a test can pass a broken or empty one. Board b starts
 * with an empty file, which opens as an empty board.
 */
async function open(text: string) {
  // draw uses fixed positions, at most x 510 and y 500 in these tests, so the page has to be
  // larger than that.
  await page.viewport(1024, 700);
  const { halvek, files } = createTestHalvek({
    client: 'electron',
    os: 'linux',
    files: { '/w/a.excalidraw': text, '/w/b.excalidraw': '' },
  });
  halvek.icons.setComponent(Icon);
  createPageRoot('height: 700px').root.render(<HalvekView quarrow={halvek} />);
  await halvek.initialize(async () => {
    loadStd(halvek);
    loadWhiteboard(halvek);
  });
  const openDocument = (name: string) => halvek.editors.focusOrOpenEditorDocument(`file:///w/${name}.excalidraw`);
  const readFile = () => String(files.texts.get('/w/a.excalidraw'));
  return {
    files,
    readFile,
    // A text element is listed by its text and another shape by its type: an ellipse and the text
    // "Or" give ['ellipse', 'Or'], in file order.
    readShapes: () => JSON.parse(readFile()).elements.map(({ type, text }: Record<string, string>) => text ?? type),
    openDocument,
    /** Waits until keys reach the board. */
    async show(name: string) {
      const editorDocument = openDocument(name);
      const model = await halvek.editors.getEditorDocumentModel(editorDocument, WhiteboardDocumentModel);
      // A key pressed before the board has focus would go elsewhere. While there is no view, the
      // left side is undefined, which never equals activeElement, so the poll goes on.
      await expect.poll(() => model.view?.element.querySelector('.excalidraw') === document.activeElement).toBe(true);
      return editorDocument;
    },
  };
}

/**
 * The key picks the tool and the drag gives the shape its place: draw('r', 300) drags from 300,
 * 450 to 360, 500. With 't' the text is left open, and the keys that follow are written into it.
 */
async function draw(key: string, x: number): Promise<void> {
  await userEvent.keyboard(key);
  const canvas = document.querySelector('.excalidraw canvas.interactive')!;
  await userEvent.dragAndDrop(canvas, canvas, { sourcePosition: { x, y: 450 }, targetPosition: { x: x + 60, y: 500 } });
}

/**
 * Control stays down around the key. A named key brings its own braces, as in '{Tab}'.
 */
const pressCtrl = (key: string) => userEvent.keyboard(`{Control>}${key}{/Control}`);

test('looking changes nothing, strokes are saved at once, and can be taken back after other tabs were shown', async () => {
  const { show, readFile, readShapes } = await open(writeBoard('ellipse'));
  const editorDocument = await show('a');
  await pressCtrl('a');
  await pressCtrl('s');
  // writeBoard leaves out fields that the component fills in, so the file would differ if merely
  // opening, selecting and saving wrote the board back.
  expect([editorDocument.hasUnsavedChanges, readFile()]).toEqual([false, writeBoard('ellipse')]);

  await draw('r', 300);
  await pressCtrl('s');
  await expect.poll(readShapes).toEqual(['ellipse', 'rectangle']);
  const saved = readFile();
  await draw('d', 400);
  await show('b');
  // This stroke belongs to b. The first Ctrl+Z after returning to a must take back the diamond
  // there, not this rectangle.
  await draw('r', 300);
  await show('a');
  expect(editorDocument.data.current).toContain('diamond');
  await pressCtrl('z');
  await expect.poll(() => editorDocument.data.current).toBe(saved);
  // Undoing the diamond gives exactly the saved text, so the document counts as unchanged again.
  // The next undo removes the rectangle and must give the first text to the letter, without added
  // fields.
  expect(editorDocument.hasUnsavedChanges).toBe(false);
  await pressCtrl('z');
  await expect.poll(() => editorDocument.data.current).toBe(writeBoard('ellipse'));
});

test('a text is saved while it is written, goes on, and may be open when its tab is closed', async () => {
  const { show, readShapes } = await open(writeBoard('ellipse'));
  await show('a');
  await draw('t', 300);
  await userEvent.keyboard('Or');
  await pressCtrl('s');
  await expect.poll(readShapes).toEqual(['ellipse', 'Or']);
  // Saving must not end the writing: these letters join the same text, so one element "Order" is
  // expected and not "Or" and "der".
  await userEvent.keyboard('der');
  await pressCtrl('{Tab}'); // for the next document, and not to indent the text
  await show('b');
  await show('a');
  await pressCtrl('s');
  await expect.poll(readShapes).toEqual(['ellipse', 'Order']);
  // No Escape follows, so both the save and the closing of the tab meet a text that is still being
  // written.
  await draw('t', 450);
  await userEvent.keyboard('now');
  await pressCtrl('s');
  await expect.poll(readShapes).toEqual(['ellipse', 'Order', 'now']);
  await pressCtrl('w'); // an error would come a moment later, or with the next click on a board, and end the tests
  await expect.element(page.getByRole('tab', { name: 'a.excalidraw' })).not.toBeInTheDocument();
  await show('b');
  await draw('r', 300);
});

test('another program that writes the file ends no text on the board, and is followed afterwards', async () => {
  const { show, files } = await open('');
  const editorDocument = await show('a');
  await draw('t', 300);
  await userEvent.keyboard('Or');
  await pressCtrl('s');
  // This goes past the workbench's own save, so the document learns of it through its file watch
  // while "Or" is still open on the board.
  files.write('/w/a.excalidraw', writeBoard('diamond'));
  await expect.poll(() => editorDocument.metadata.fileChangedFromOutside).toBe(true);
  await userEvent.keyboard('der');
  await expect.poll(() => editorDocument.data.current).toContain('Order');
  // Three Backspaces take "der" away again, which leaves the "Or" that was saved, and Escape ends
  // the text. Only then is the diamond from the file expected on the board.
  await userEvent.keyboard('{Backspace}{Backspace}{Backspace}{Escape}');
  await expect.poll(() => editorDocument.data.current).toContain('diamond');
});

test('what is copied on a board can be pasted into another one, wherever the pointer is', async () => {
  const { show } = await open(writeBoard('ellipse'));
  await show('a');
  await pressCtrl('a');
  await userEvent.copy();
  const { data } = await show('b');
  // This moves the pointer off the canvas, so the paste cannot depend on a pointer position over
  // the board.
  await userEvent.hover(page.getByRole('tab', { name: 'b.excalidraw' }));
  await userEvent.paste();
  await expect.poll(() => data.current).toContain('ellipse');
});

test('a broken file says so and stays as it is; mended by another program, it is shown', async () => {
  const { openDocument, show, files, readFile, readShapes } = await open('<<<<<<< HEAD');
  // show would wait for a board with focus, but here a message is expected in its place.
  openDocument('a');
  await expect.element(page.getByText('Unable to load document')).toBeInTheDocument();
  expect(readFile()).toBe('<<<<<<< HEAD');
  files.write('/w/a.excalidraw', writeBoard('diamond'));
  await show('a');
  await draw('r', 300);
  await pressCtrl('s');
  await expect.poll(readShapes).toEqual(['diamond', 'rectangle']);
});

test('a page that a board holds is not loaded and takes no keys, and stays in the file', async () => {
  const messages: string[] = [];
  // Other messages may reach this window too; only strings are kept, as the frames below send
  // strings.
  const listen = ({ data }: MessageEvent) => void (typeof data === 'string' && messages.push(data));
  addEventListener('message', listen);
  const html = (name: string) => `<script>parent.postMessage('${name}', '*')</script>`;
  const generationData = { status: 'done', html: html('foreign') };
  const element = { id: 'a', type: 'iframe', x: 0, y: 0, width: 90, height: 90, customData: { generationData } };
  const { show, readFile } = await open(JSON.stringify({ type: 'excalidraw', elements: [element] }));
  await show('a');
  await expect.poll(() => document.querySelector('.excalidraw iframe[inert]')).not.toBeNull();
  await draw('r', 300);
  await pressCtrl('s');
  // The iframe element and the new rectangle make two. The "r" came through to the board, so the
  // frame did not take it.
  await expect.poll(() => JSON.parse(readFile()).elements.length).toBe(2);
  expect(JSON.parse(readFile()).elements[0].customData).toEqual({ generationData });
  const other = document.body.appendChild(document.createElement('iframe')); // by now the first one would have been heard
  other.srcdoc = html('own');
  // This frame proves that the listener hears such messages at all. Without it, the missing
  // 'foreign' would also be explained by a listener that does not work.
  await expect.poll(() => messages).toContain('own');
  expect(messages).not.toContain('foreign');
  removeEventListener('message', listen);
  other.remove();
});
