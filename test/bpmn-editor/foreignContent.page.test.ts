import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

const acme = 'xmlns:acme="http://acme.example"';

test.each<[name: string, diagram: Parameters<typeof buildDiagram>[0], kept: string]>([
  ['foreign attributes', { root: acme, task: 'acme:cost="12"' }, 'acme:cost="12"'],
  [
    'foreign extensions',
    { root: acme, taskContent: '<extensionElements><acme:plan><acme:step>one</acme:step></acme:plan></extensionElements>' },
    '<acme:step>one</acme:step>',
  ],
  [
    'a prefix of ours with another meaning',
    {
      root: 'xmlns:camunda="http://activiti.org/bpmn"',
      task: 'camunda:form="a"',
      taskContent: '<extensionElements><camunda:field id="b"/></extensionElements>',
    },
    '<camunda:field id="b" />',
  ],
  ['markup in a documentation', { taskContent: '<documentation>See <b>this</b></documentation>' }, 'See &lt;b&gt;this&lt;/b&gt;'],
  ['markup in a script', { processContent: '<scriptTask id="S"><script>a <b/> c</script></scriptTask>' }, 'a &lt;b&gt;&lt;/b&gt; c'],
  ['a reference that leads nowhere', { processContent: '<receiveTask id="R" messageRef="Gone"/>' }, 'messageRef="Gone"'],
  ['a comment at the top', { prolog: '<!-- Copyright -->\n' }, '?>\n<!-- Copyright -->\n<definitions'],
])('saving keeps %s', async (_name, diagram, kept) => {
  const { move, save, readFile } = await openDiagram(buildDiagram(diagram));
  move('Task_1');
  await save();
  expect(readFile()).toContain(kept);
});

test('a file in another encoding keeps its letters, also when it is saved after everything was undone', async () => {
  const xml = buildDiagram().replace('UTF-8', 'ISO-8859-1').replace('Pack', 'Prüfen');
  const { find, model, move, save, readFile } = await openDiagram(Uint8Array.from(xml, (letter) => letter.charCodeAt(0)));
  expect(find('Task_1').businessObject.name).toBe('Prüfen');
  move('Task_1');
  await save();
  model.undo();
  await save();
  expect(readFile()).toBe(xml.replace('ISO-8859-1', 'UTF-8'));
});

test('what can not be kept is named before the file is replaced', async () => {
  const xml = buildDiagram({ root: acme, processContent: '<acme:note>Why</acme:note><!-- a remark -->' });
  const { halvek, move, save, readFile, editorDocument } = await openDiagram(xml);
  const questions: string[] = [];
  halvek.dialog.on('EVENT_OPEN_DIALOG', ({ options, responseCallbackFn }) => {
    questions.push(JSON.stringify(options));
    responseCallbackFn({ wasCancelled: questions.length === 1 });
  });
  move('Task_1');
  expect(await save()).toBe(false);
  expect(questions[0]).toMatch(/<acme:note> in line \d+.*A comment/);
  expect(readFile()).toBe(xml);
  expect(editorDocument.hasUnsavedChanges).toBe(true);
  expect(await save()).toBe(true);
  move('Task_1');
  await save();
  expect(questions).toHaveLength(2);
});

test('a copy takes everything along into another window', async () => {
  const slots = new Map<string, string>();
  const foreign = '<acme:plan days="3"/><camunda:field name="subject"/>'; // the second prefix means something else here
  const source = await openDiagram(
    buildDiagram({
      root: `${acme} xmlns:camunda="http://activiti.org/bpmn"`,
      task: 'acme:cost="12"',
      taskContent: `<extensionElements>${foreign}</extensionElements>`,
    }),
    slots,
  );
  source.model.selection.selectElement('Task_1');
  source.halvek.commands.executeCommand('bpmn.editor.copySelectedElements');
  source.close();

  const target = await openDiagram(buildDiagram(), slots);
  target.halvek.commands.executeCommand('bpmn.editor.pasteElements');
  const canvas = target.adapter.getCanvas().getContainer();
  await userEvent.hover(canvas, { position: { x: 300, y: 300 } });
  await userEvent.click(canvas, { position: { x: 310, y: 310 } });
  await target.save();
  expect(target.readFile()).toMatch(
    /<task id="\w+" name="Pack" acme:cost="12">\s*<extensionElements>\s*<acme:plan days="3" \/>\s*<(\w+):field (xmlns:\1="http:..activiti.org.bpmn" )?name="subject"/,
  );
  expect(target.readFile()).toContain('="http://activiti.org/bpmn"');
});
