/*
 * Runs the diagram comparison in the browser and checks what a user sees: the change counter, the
 * frames around changed elements and the selection on each side. Tests fill a window through
 * openFiles, open a comparison in one of several ways and read the result from the page. Side 0 is
 * the before diagram and side 1 the after diagram. Loading and drawing take time, so counters and
 * frames are awaited by polling rather than read once.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { buildFragmentUri } from '../../base/fragmentUris';
import { createBpmnDiffUri } from '../../extensions/bpmn-diff/comparisonUri';
import { BpmnDiffDocumentModel } from '../../extensions/bpmn-diff/document/BpmnDiffDocumentModel';
import { TextFileModel } from '../../workbench/editors/TextFileModel';
import { diagram } from './diagram';
import { openFiles } from './openFiles';

/**
 * Against `current` this gives four changes: Pay gets another name, Pack is gone, End moves from x
 * 400 to 450, and Thank is new. Three of them can be marked on each side, because Pack is drawn
 * only here and Thank only there.
 */
const old = diagram('<bpmn:task id="Pay" name="Pay"/><bpmn:task id="Pack"/><bpmn:endEvent id="End"/>', {
  shapes: { Pay: 0, Pack: 200, End: 400 },
});
const current = diagram('<bpmn:task id="Pay" name="Pay by card"/><bpmn:endEvent id="End"/><bpmn:task id="Thank"/>', {
  shapes: { Pay: 0, End: 450, Thank: 600 },
});

const getSide = (index: number) => document.querySelectorAll('.bpmn-diff__canvas')[index]!;
const getSelected = (index: number) =>
  [...getSide(index).querySelectorAll('[data-element-id].selected')].map((element) => element.getAttribute('data-element-id'));
/**
 * The `!` in getSide only satisfies the type checker. Before a canvas exists this yields
 * undefined, which matches no expected number and lets a poll try again.
 */
const countFrames = (index: number) => getSide(index)?.querySelectorAll('.change-overlay').length;

test('two files are compared: every change is marked, visited on both sides and explained', async () => {
  const { halvek, toUri } = await openFiles({ 'a.bpmn': old, 'b.bpmn': current });
  halvek.panes.showPaneArea('right');
  halvek.commands.executeCommand('bpmnDiff.openDiffTwoFiles', [toUri('a.bpmn'), toUri('b.bpmn')]);
  await expect.element(page.getByText('Change - / 4')).toBeVisible();
  await expect.poll(() => [countFrames(0), countFrames(1)]).toEqual([3, 3]);
  const getRight = (element: Element) => element.getBoundingClientRect().right;
  // Thank ends at x 700 while the first diagram ends at 500, so a view fitted to the first diagram
  // alone could cut it off.
  const thank = getSide(1).querySelector('[data-element-id=Thank]')!;
  expect(getRight(thank)).toBeLessThan(getRight(getSide(1))); // also what only the second diagram has

  // Five clicks for four changes: the fifth wraps round to the first. The order is added, moved,
  // changed, removed, and an element that one diagram lacks leaves the selection on that side
  // empty.
  const visited: unknown[] = [];
  for (const number of [1, 2, 3, 4, 1]) {
    await page.getByTitle('Next change').click();
    await expect.element(page.getByText(`Change ${number} / 4`)).toBeVisible();
    visited.push([getSelected(0), getSelected(1)]);
  }
  expect(visited).toEqual([
    [[], ['Thank']],
    [['End'], ['End']],
    [['Pay'], ['Pay']],
    [['Pack'], []],
    [[], ['Thank']],
  ]);
  await expect.element(page.getByText('This element has been added.')).toBeVisible();
  // The click goes to the before side, yet the after side must select Pay as well. It has to
  // bubble, or listeners further up the page would not get it.
  (getSide(0).querySelector('[data-element-id=Pay] .djs-hit') as Element).dispatchEvent(new MouseEvent('click', { bubbles: true }));
  await expect.element(page.getByText('Element Name')).toBeVisible();
  expect([...document.querySelectorAll('.content-diff__values pre')].map((value) => value.textContent)).toEqual(['Pay', 'Pay by card']);
  expect(getSelected(1)).toEqual(['Pay']);

  const model = await halvek.editors.getEditorDocumentModel(halvek.editors.getFocusedEditorDocument()!, BpmnDiffDocumentModel);
  const canvases = [model.bpmnViewerBefore.getCanvas(), model.bpmnViewerAfter.getCanvas()];
  const size = canvases[0]!.zoom();
  // Before, after, before, after: if a scroll made the other view adapt its zoom, the error would
  // add up over the rounds and show in the sizes.
  for (const canvas of [...canvases, ...canvases]) canvas.scroll({ dx: 10, dy: 0 });
  expect(canvases.map((canvas) => canvas.zoom())).toEqual([size, size]); // moving both by turns makes neither smaller
  const getPlaces = () => [0, 1].map((index) => getSide(index).querySelector('[data-element-id=Pay]')!.getBoundingClientRect().y);
  const before = getPlaces();
  // Only the after canvas is scrolled, and Pay must move by 30 on both sides. With precision 0,
  // closeTo accepts a difference of less than half a pixel.
  canvases[1]!.steps.scroll({ dx: 0, dy: 30 });
  expect(getPlaces()).toEqual(before.map((y) => expect.closeTo(y + 30, 0)));
});

test('the comparison of the working copy follows the document beside it', async () => {
  const { halvek, toUri } = await openFiles({ 'a.bpmn': old });
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(toUri('a.bpmn'));
  const model = (await halvek.editors.getEditorDocumentModel(editorDocument)) as unknown as {
    elements: { setElementProperty(id: string, property: string, value: string): void };
    waitForInteractivity(): Promise<void>;
  };
  await model.waitForInteractivity();
  // The new name also gives the element a new id, payNow, as the selection further down shows. It
  // still counts as one change, not as one element removed and another added.
  model.elements.setElementProperty('Pay', 'name', 'Pay now');
  await page.getByRole('button', { name: 'Show changes' }).click();
  await expect.element(page.getByText('Change - / 1')).toBeVisible();
  await expect.poll(() => [countFrames(0), countFrames(1)]).toEqual([1, 1]);
  await page.getByTitle('Next change').click();
  const comparison = await halvek.editors.getEditorDocumentModel(halvek.editors.getFocusedEditorDocument()!, BpmnDiffDocumentModel);
  const canvas = comparison.bpmnViewerBefore.getCanvas();
  canvas.zoom(2.5);
  // Taken after the zoom to 2.5, so the later check fails if an update of the comparison fits the
  // view anew.
  const { x, y, scale } = canvas.viewbox();
  // A second edit while change 1 is selected: the total goes to 2, but the current number and the
  // selection stay.
  model.elements.setElementProperty('Pack', 'documentation', 'With care');
  await expect.element(page.getByText('Change 1 / 2')).toBeVisible();
  await expect.poll(() => [getSelected(0), getSelected(1)]).toEqual([['Pay'], ['payNow']]);
  expect(canvas.viewbox()).toMatchObject({ x, y, scale }); // the user goes on where they were
  // Saving makes the file equal to the document, so no change is left and the current number goes
  // back to a dash.
  await halvek.editors.saveEditorDocument(editorDocument);
  await expect.element(page.getByText('Change - / 0')).toBeVisible();
});

test('what was not saved can be exported from its comparison with a file that has changed, or is gone', async () => {
  const { halvek, files, toUri } = await openFiles({ 'a.bpmn': old });
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(toUri('a.bpmn'));
  // The model is loaded while the file still exists. The file is deleted before the export, which
  // then has to get its text from elsewhere.
  await halvek.editors.getEditorDocumentModel(editorDocument);
  halvek.commands.executeCommand('bpmnDiff.openDiffCurrentDataVsOriginalData', [editorDocument]);
  const comparison = halvek.editors.getFocusedEditorDocument();
  await files.deleteFilesAndDirectories([toUri('a.bpmn')]);
  await halvek.commands.executeCommand('bpmnDiff.editor.exportDocumentAs', [comparison, 'bpmn', '/w/copy.bpmn']);
  expect(files.texts.get('/w/copy.bpmn')).toContain('name="Pay"');
});

test('the tab of a script leads to the differences between its diagram and the file', async () => {
  const { halvek, toUri } = await openFiles({ 'a.bpmn': old });
  const { editors } = halvek;
  // Opens the script's tab only. The lookup by the file's own URI on the next line relies on this
  // having opened the diagram's document too.
  editors.focusOrOpenEditorDocument(buildFragmentUri('bpmn.script', toUri('a.bpmn'), 'Pay'));
  const model = await editors.getEditorDocumentModel(editors.getEditorDocumentByUri(toUri('a.bpmn'))!, TextFileModel);
  await model.showDifferences(halvek, false);
  expect(editors.getFocusedEditorDocument()?.documentType).toBe('bpmn.diff');
});

test('a change in another diagram of the file is counted and shown', async () => {
  // Appends a second process with a drawing of its own, so the file holds two diagrams and the one
  // that differs is not the first.
  const called = (name: string) =>
    old.replace(
      '</bpmn:definitions>',
      `<bpmn:process id="Called"><bpmn:task id="Ask" name="${name}"/></bpmn:process>
       <bpmndi:BPMNDiagram><bpmndi:BPMNPlane bpmnElement="Called">
         <bpmndi:BPMNShape bpmnElement="Ask"><dc:Bounds x="0" y="0" width="100" height="80"/></bpmndi:BPMNShape>
       </bpmndi:BPMNPlane></bpmndi:BPMNDiagram></bpmn:definitions>`,
    );
  const { halvek, toUri } = await openFiles({ 'a.bpmn': called('Ask'), 'b.bpmn': called('Ask again') });
  halvek.commands.executeCommand('bpmnDiff.openDiffTwoFiles', [toUri('a.bpmn'), toUri('b.bpmn')]);
  await expect.element(page.getByText('Change - / 1')).toBeVisible();
  await expect.poll(() => countFrames(1)).toBe(1);
  await page.getByTitle('Next change').click();
  await expect.poll(() => [getSelected(0), getSelected(1)]).toEqual([['Ask'], ['Ask']]);
  // Being selected is not enough: Ask is drawn only in the second diagram, so both sides have to
  // show that one.
  for (const index of [0, 1]) await expect.element(getSide(index).querySelector<HTMLElement>('[data-element-id=Ask]')).toBeVisible();
});

test('a file without a drawing says so beside the other one, and the tab takes the new name of a file', async () => {
  // The `s` flag lets the dot cross the line breaks that diagram() writes. Without it the pattern
  // would match nothing and the drawing would stay.
  const { halvek, files, toUri } = await openFiles({ 'a.bpmn': old.replace(/<bpmndi:BPMNDiagram.*BPMNDiagram>/s, ''), 'b.bpmn': current });
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(toUri('b.bpmn'));
  halvek.commands.executeCommand('bpmnDiff.openDiffTwoFiles', [toUri('b.bpmn'), toUri('a.bpmn')]);
  await expect.element(page.getByText('The file holds no drawing of a process.')).toBeVisible();
  // Pay, End and Thank are each framed on the before side, although the other side has no drawing
  // to match them with.
  await expect.poll(() => countFrames(0)).toBe(3);
  files.texts.set('/w/c.bpmn', current);
  halvek.editors.moveEditorDocument(editorDocument.uri, toUri('c.bpmn'));
  await expect.element(page.getByRole('tab', { name: 'Diff: c.bpmn vs a.bpmn' })).toBeVisible();

  await halvek.editors.closeEditorDocument(editorDocument);
  files.texts.set('/w/d.bpmn', current);
  // The diagram's document is closed at this point, so the renaming has to reach remembered URIs
  // as well for the reopened tab to name d.bpmn.
  halvek.editors.changeUris((uri) => uri.replace('c.bpmn', 'd.bpmn'));
  for (let count = 0; count < 2; count++) await halvek.commands.executeCommand('std.editor.reopenRecentlyClosedDocument');
  await expect.element(page.getByRole('tab', { name: 'Diff: d.bpmn vs a.bpmn' })).toBeVisible();
});

test('a comparison that is not possible says why, and works once its files do', async () => {
  const { halvek, files, toUri } = await openFiles({ 'a.bpmn': old, 'b.bpmn': 'nonsense', 'c.txt': '' });
  const compare = async (uriA: string, uriB: string, message: string) => {
    halvek.commands.executeCommand('bpmnDiff.openDiffTwoFiles', [uriA, uriB]);
    await expect.element(page.getByText(message)).toBeVisible();
  };
  // Each pair fails for another reason: a missing file, a file of the wrong kind, and text that is
  // no XML. The first two messages also name the side and the file.
  await compare(toUri('a.bpmn'), toUri('gone.bpmn'), 'The after file "gone.bpmn" does not exist');
  await compare(toUri('c.txt'), toUri('a.bpmn'), 'The before file "c.txt" is not a BPMN file');
  await compare(toUri('a.bpmn'), toUri('b.bpmn'), 'The two XMLs could not be compared. A document may have an invalid XML structure.');
  files.write('/w/b.bpmn', current);
  // With the focus moved away, the command comes back to a pair that has already failed. It must
  // read the files again instead of repeating the old message.
  halvek.editors.focusOrOpenEditorDocument(toUri('c.txt'));
  halvek.commands.executeCommand('bpmnDiff.openDiffTwoFiles', [toUri('a.bpmn'), toUri('b.bpmn')]);
  await expect.element(page.getByText('Change - / 4')).toBeVisible();
});

test('going back to a closed comparison opens its diagram only where unsaved changes are compared', async () => {
  const { halvek, toUri } = await openFiles({ 'a.bpmn': old, 'b.bpmn': current, 'c.txt': '' });
  const { editors } = halvek;
  const [a = '', b, c = ''] = ['a.bpmn', 'b.bpmn', 'c.txt'].map(toUri);
  // Opens a comparison, leaves it for another tab, closes a document and goes back. What is closed
  // is the diagram if it is open, otherwise the comparison itself. The returned URIs show what
  // going back has opened.
  const goBackTo = async (comparisonUri: string) => {
    const comparison = editors.focusOrOpenEditorDocument(comparisonUri);
    editors.focusOrOpenEditorDocument(c);
    await editors.closeEditorDocument(editors.getEditorDocumentByUri(a) ?? comparison);
    await editors.navigateToPreviousEditorDocument();
    return editors.getOpenEditorDocuments().map(({ uri }) => uri);
  };
  const [twoFiles, workingCopy] = [createBpmnDiffUri(a, b, 'original', 'original'), createBpmnDiffUri(a)];
  expect(await goBackTo(twoFiles)).toEqual([c, twoFiles]);
  expect(await goBackTo(workingCopy)).toEqual([c, a, workingCopy]);
});
