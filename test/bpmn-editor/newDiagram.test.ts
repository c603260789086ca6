/*
 * Runs the commands for new diagrams without an editor and checks the XML text they return. One
 * command derives ids and names from a file name, the other gives a copied diagram a fresh process
 * id and name while its remaining content stays.
 */
import { expect, test } from 'vitest';
import { newDiagramCommands } from '../../extensions/bpmn-editor/newDiagram/newDiagramCommands';
import { registerCommands } from '../../workbench/commands/registerCommands';
import { createTestHalvek } from '../workbench/createTestHalvek';

function runCommand(name: string, args: unknown[]): Promise<string> {
  const { halvek } = createTestHalvek();
  registerCommands(halvek, newDiagramCommands);
  return halvek.commands.executeCommand<Promise<string>>(name, args);
}

// In the third case the name ends before ".bpmn", giving "2 Größen". For the id, ö becomes oe, ß
// becomes ss and the space an underscore, with another in front because an XML id cannot begin
// with a digit.
test.each([
  ['Order Handling.bpmn', 'Order_Handling', 'Order Handling'],
  ['Prüfung', 'Pruefung', 'Prüfung'],
  ['2 Größen.bpmn.bak', '_2_Groessen', '2 Größen'],
  ['shop:order-1', 'shop:order-1', 'shop:order-1'],
])('a new file "%s" holds a process of its own', async (filename, stem, name) => {
  const xml = await runCommand('bpmn.diagram.getNewUniqueXml', [filename]);
  expect(xml).toContain(`<bpmn:process id="${stem}_Process" name="${name}"`);
  expect(xml).toContain(`name="${name}" processRef="${stem}_Process"`);
  expect(xml).toContain(` id="${stem}_Definition"`);
});

test('a copy keeps all but the ids of definitions and process, also what other programs wrote', async () => {
  const xml = `<definitions id="D" xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:a="http://a.example">
    <process id="P" name="Old" a:cost="1"><task id="T"><documentation>See <b>this</b></documentation></task></process></definitions>`;
  const copy = await runCommand('bpmn.diagram.resetRelevantIds', [xml]);
  // The old id P and the name are replaced, but the foreign attribute a:cost and the task id T
  // have to survive.
  expect(copy).toMatch(/<process id="g[\w-]{36}_Process" name="Untitled Process" a:cost="1">\s*<task id="T">/);
  expect(copy).toContain('See <b>this</b>');
});
