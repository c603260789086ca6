/*
 * Runs the workbench in a browser page and follows diagrams from the folder through the search and
 * symbol indexes to the search pane, the menus and the commands. Each test calls openFolder first,
 * which mounts the view, loads the two extensions, opens the folder and returns only when the
 * index has announced its files. After that the tests act through clicks or commands and read the
 * result from the page or from the services. Indexing and opening go on in the background, so most
 * results are polled for.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { HalvekView } from '../../components/frame/HalvekView';
import { Icon } from '../../components/frame/Icon';
import * as bpmnEditor from '../../extensions/bpmn-editor';
import { BpmnDocumentModel } from '../../extensions/bpmn-editor/document/BpmnDocumentModel';
import { JumpToSymbolInSolutionLink } from '../../extensions/engine-core/shared/panes/JumpToSymbolInSolutionLink';
import * as std from '../../extensions/std';
import { DesktopSearchIndex } from '../../host/window/services/DesktopSearchIndex';
import { DesktopSymbolIndex } from '../../host/window/services/DesktopSymbolIndex';
import { buildDiagram } from '../bpmn-editor/diagrams';
import { createPageRoot } from '../frame/createPageRoot';
import { createTestHalvek } from '../workbench/createTestHalvek';
import { MemoryFiles } from '../workbench/MemoryFiles';

/**
 * Each addition answers one of the questions about suggestions further down. The message names "b"
 * and "B" differ only in case, and the link "Near" lies inside Sub_1 while "Far" lies beside the
 * task. In the last replacement "$&" puts the matched text back, so the shape of Call_1 is
 * inserted before that of Start_1 and nothing is lost.
 */
const orderDiagram = buildDiagram({
  processContent: `
    <callActivity id="Call_1" calledElement="Stock"/>
    <intermediateThrowEvent id="Link_1"><linkEventDefinition id="Link_2" name="Far"/></intermediateThrowEvent>
    <receiveTask id="Receive_1"><extensionElements><camunda:properties xmlns:camunda="http://camunda.org/schema/1.0/bpmn">
      <camunda:property name="engine.setMessageChannel" value="orders"/>
    </camunda:properties></extensionElements></receiveTask>
    <subProcess id="Sub_1">
      <startEvent id="Start_2"/>
      <intermediateThrowEvent id="Link_3"><linkEventDefinition id="Link_4" name="Near"/></intermediateThrowEvent>
    </subProcess>`,
})
  .replace('<process', '<message id="M1" name="b"/><message id="M2" name="B"/><error id="E1" errorCode="404"/><process')
  .replace(
    '<bpmndi:BPMNShape id="Start_1_di"',
    '<bpmndi:BPMNShape id="Call_1_di" bpmnElement="Call_1"><dc:Bounds x="500" y="80" width="100" height="80"/></bpmndi:BPMNShape>$&',
  );

/**
 * Its process id is what Call_1 calls, and its longer label tells its hit from the one in
 * order.bpmn.
 */
const stockDiagram = buildDiagram().replaceAll('Process_1', 'Stock').replace('"Pack"', '"Pack the rest"');

/** A window with the search pane, and a folder of two diagrams that are searched by the real workers. */
async function openFolder(files: Record<string, string> = { '/w/order.bpmn': orderDiagram, '/w/stock.bpmn': stockDiagram }) {
  await page.viewport(1024, 700);
  // The real index classes are passed in here, so that what is tested includes their workers.
  const workbench = createTestHalvek({
    files,
    searchIndexConstructor: DesktopSearchIndex,
    symbolIndexConstructor: DesktopSymbolIndex,
  });
  const { halvek } = workbench;
  halvek.icons.setComponent(Icon);
  createPageRoot('height: 600px').root.render(<HalvekView quarrow={halvek} />);
  await halvek.initialize(async () => {
    std.onLoad(halvek);
    bpmnEditor.onLoad(halvek);
  });
  const announced = vi.fn();
  // The listener has to be there before the folder is opened, or the announcement could be missed
  // and the poll below would never reach 1.
  halvek.searchIndex.on('EVENT_INDEX_UPDATED', announced);
  halvek.solution.openDirectoryAsSolution(`file://${Object.keys(files)[0]!.replace(/\/[^/]*$/, '')}`);
  await expect.poll(() => announced.mock.calls.length).toBe(1); // once for all files
  return { ...workbench, announced };
}

/**
 * File rows and hit rows come in one flat list in the order of the page, so a file name is
 * followed by the labels found in it.
 */
const getRows = () =>
  [...document.querySelectorAll('[data-view-mediator-id="std/activities/search"] .treeview__label')].map((row) => row.textContent);

test('a search finds elements in all files, opens one in its diagram, and follows what is edited there', async () => {
  const { halvek } = await openFolder();
  halvek.commands.executeCommand('std.workbench.focusSearch');
  await userEvent.fill(page.getByPlaceholder('Search all diagrams ...'), 'pack');
  expect(getRows()).toEqual([]); // typing alone does not search
  await userEvent.keyboard('{Enter}');
  await expect.poll(getRows).toEqual(['order.bpmn', 'Pack', 'stock.bpmn', 'Pack the rest']);

  await userEvent.click(page.getByRole('treeitem', { name: 'Pack the rest' }));
  // Asked anew each time, because the focused document changes when a hit is opened.
  const getFocused = () => halvek.editors.getFocusedEditorDocument();
  // The selection shows that the click led to the element and not just to the file.
  await expect.poll(() => getFocused()?.metadata.selection).toMatchObject([{ id: 'Task_1' }]);
  expect(getFocused()!.uri).toBe('file:///w/stock.bpmn');

  const { bpmnComponentAdapter } = await halvek.editors.getEditorDocumentModel(getFocused()!, BpmnDocumentModel);
  // The label is changed through the modeler and not saved, so the hits must follow the open
  // document and not the file. With no hit left, the row of stock.bpmn goes as well.
  bpmnComponentAdapter.getModeling().updateLabel(bpmnComponentAdapter.getElementRegistry().get('Task_1') as Element, 'Wrap');
  await expect.poll(getRows).toEqual(['order.bpmn', 'Pack']);
  await halvek.editors.closeEditorDocument(getFocused()!, true, true); // the edit is given up
  await expect.poll(getRows).toEqual(['order.bpmn', 'Pack', 'stock.bpmn', 'Pack the rest']);
});

test('a later start finds everything, and reads only the files that have changed', async () => {
  // The spy sits on the prototype, so it sees the loads of whichever instance a start creates.
  const load = vi.spyOn(MemoryFiles.prototype, 'load');
  const start = async (names: Record<string, string>) => {
    // Without this the loads of the previous start would be counted again.
    load.mockClear();
    const files = Object.entries(names).map(([file, name]) => [`/later/${file}.bpmn`, buildDiagram().replace('"Pack"', `"Pack ${name}"`)]);
    const { halvek } = await openFolder(Object.fromEntries(files));
    // Asked of the index directly, as the pane has no part in this.
    const results = await halvek.searchIndex.search({ phrase: 'pack', isCaseSensitive: false, isWholeWordOnly: false, includedUris: [] });
    const getKept = async () => new Map(await halvek.searchIndex.getKeptFiles()).get('file:///later')?.length;
    // What the next start can skip depends on what was kept by then. Going on before all files are
    // kept would make the next list of loads a matter of luck.
    await expect.poll(getKept).toBe(files.length);
    // The last six characters of a URI are the bare file name here, such as "a.bpmn".
    return [results.map(({ label }) => label), load.mock.calls.map(([uri]) => uri.slice(-6))];
  };
  expect(await start({ a: '1', b: '2', c: '3' })).toEqual([
    ['Pack 1', 'Pack 2', 'Pack 3'],
    ['a.bpmn', 'b.bpmn', 'c.bpmn'],
  ]);
  // Of the three files now there, a is unchanged and is not read, b has a new text, and d is new.
  // The hit from c is gone together with its file.
  expect(await start({ a: '1', b: 'new', d: '4' })).toEqual([
    ['Pack 1', 'Pack new', 'Pack 4'],
    ['b.bpmn', 'd.bpmn'],
  ]);
  // Removing d needs no reading at all, yet "Pack 4" must disappear.
  expect(await start({ a: '1', b: 'new' })).toEqual([['Pack 1', 'Pack new'], []]);
});

test('a diagram that was never saved is found while it is open, and not after', async () => {
  const { halvek } = await openFolder();
  // The process id is changed to "Draft" below, so this counts symbols of the unsaved document
  // alone.
  const countSymbols = async () => (await halvek.symbolIndex.getAll({ id: 'Draft' })).length;
  const draft = halvek.editors.createNewEditorDocumentAsBuffer('bpmn', buildDiagram().replaceAll('Process_1', 'Draft'));
  await halvek.editors.getEditorDocumentModel(draft, BpmnDocumentModel);
  await expect.poll(countSymbols).toBe(1);
  await halvek.editors.closeEditorDocument(draft, true, true);
  await expect.poll(countSymbols).toBe(0);
});

test.each(['order', 'order_old'])('the way from an instance to its diagram leads to the open one of two copies: %s', async (name) => {
  // Both files hold the same ids, so the definition and the element alone cannot decide between
  // them. What decides is which of the two is open, and the table tries both so that the order of
  // the files cannot be the reason.
  const { halvek } = await openFolder({ '/w/order.bpmn': orderDiagram, '/w/order_old.bpmn': orderDiagram });
  const { editors } = halvek;
  const uri = `file:///w/${name}.bpmn`;
  editors.focusOrOpenEditorDocument(uri);
  createPageRoot().root.render(<JumpToSymbolInSolutionLink quarrow={halvek} definitionId="Definitions_1" elementId="Task_1" />);
  await userEvent.click(page.getByText('Jump to Element in Solution'));
  await expect.poll(() => editors.getFocusedEditorDocument()?.metadata.selection).toMatchObject([{ id: 'Task_1' }]);
  expect(editors.getFocusedEditorDocument()!.uri).toBe(uri);
});

test.each<[command: string, args: unknown[], answer: unknown[]]>([
  [
    'AllReachableProcesses',
    ['file:///w/order.bpmn'],
    [
      { processId: 'Process_1', filename: 'order.bpmn' },
      { processId: 'Stock', filename: 'stock.bpmn' },
    ],
  ],
  ['AllStartEventsForProcessId', ['Stock'], ['Start_1']],
  ['AllUniqueMessageNames', [], ['B', 'b']],
  ['AllUniqueMessageChannels', [], ['orders']],
  ['AllUniqueErrorCodes', [], ['404']],
  ['AllUniqueErrorMessages', [], []],
  ['AllUniqueLinkNames', ['file:///w/order.bpmn', 'Task_1'], ['Far']],
])('suggestions from all files: %s', async (command, args, answer) => {
  const { halvek } = await openFolder();
  // The answers follow from the two diagrams. Stock is reachable through Call_1, both spellings of
  // the message name are kept and sorted, and E1 has a code but no message. For Task_1 only "Far"
  // is offered, since "Near" belongs to the subprocess.
  expect(await halvek.commands.executeCommand(`bpmn.project.get${command}`, args)).toEqual(answer);
});

test('a call activity leads to the process that it calls', async () => {
  const { halvek } = await openFolder();
  const { editors, commands, menus, notifications } = halvek;
  // Waiting for the model makes sure that the diagram is loaded before its menu is asked for.
  await editors.getEditorDocumentModel(editors.focusOrOpenEditorDocument('file:///w/order.bpmn'), BpmnDocumentModel);
  // The menu entry already carries the URI of the file that holds the process, not the process id.
  expect(await menus.getMenu('bpmn/element', ['Call_1'])).toContainEqual(
    expect.objectContaining({ label: 'Go to called process', commandArgs: ['file:///w/stock.bpmn'] }),
  );
  await commands.executeCommand('bpmn.callActivity.openTargetProcess', ['Stock']);
  expect(editors.getFocusedEditorDocument()?.uri).toBe('file:///w/stock.bpmn');
  // An unknown process does not make the command fail; the user is told by a notification.
  await commands.executeCommand('bpmn.callActivity.openTargetProcess', ['Nowhere']);
  expect(notifications.getAllNotifications().at(-1)?.options.content).toContain('"Nowhere" was not found');
});

test.each(['/w', '/w/old'])('of copies, a call activity leads to the one beside its diagram: %s', async (folder) => {
  const { halvek } = await openFolder({
    '/w/order.bpmn': orderDiagram,
    '/w/stock.bpmn': stockDiagram,
    '/w/old/order.bpmn': orderDiagram,
    '/w/old/stock.bpmn': stockDiagram,
  });
  // The command is given only the process id, so the focused diagram has to supply the folder in
  // which to look first.
  halvek.editors.focusOrOpenEditorDocument(`file://${folder}/order.bpmn`);
  await halvek.commands.executeCommand('bpmn.callActivity.openTargetProcess', ['Stock']);
  expect(halvek.editors.getFocusedEditorDocument()?.uri).toBe(`file://${folder}/stock.bpmn`);
});

test('the last of many hits can be reached, and the search field stays in its place', async () => {
  const { halvek, files } = await openFolder();
  // Written after the folder was opened, so these files reach the index through the watching of
  // the folder.
  for (let number = 1; number <= 30; number++) files.write(`/w/${number}.bpmn`, buildDiagram());
  halvek.commands.executeCommand('std.workbench.focusSearch');
  const field = page.getByPlaceholder('Search all diagrams ...');
  // The search is repeated in the poll because the new files are indexed bit by bit. Each file
  // gives two rows, its name and one hit, so 32 files give 64, and more than 60 needs at least 31
  // of them.
  await expect
    .poll(async () => {
      await userEvent.fill(field, 'pack');
      await userEvent.keyboard('{Enter}');
      return getRows().length;
    })
    .toBeGreaterThan(60);
  const list = document.querySelector('.search-activity-pane .pane__content')!;
  // The browser limits this to the largest possible offset, so a value above 500 proves that the
  // list itself scrolls.
  list.scrollTop = list.scrollHeight;
  expect(list.scrollTop).toBeGreaterThan(500);
  // If the whole pane had scrolled instead of the list, the field would have moved out at the top.
  expect(field.element().getBoundingClientRect().top).toBeGreaterThan(0);
});
