import { expect, test } from 'vitest';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

const xml = buildDiagram();
const otherXml = xml.replace('Pack', 'Wrap');

test('without edits the canvas follows its file, also one that is deleted and written anew', async () => {
  const { changeFile, editorDocument, find } = await openDiagram(xml);
  await changeFile(otherXml);
  expect(find('Task_1').businessObject.name).toBe('Wrap');
  await changeFile(null);
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: true, metadata: { removedFromFileSystem: true } });
  await changeFile(xml);
  expect(find('Task_1').businessObject.name).toBe('Pack');
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: false, metadata: { removedFromFileSystem: null } });
});

test.each(['changed', 'deleted and written anew'])('edits stay when the file is %s', async (way) => {
  const { changeFile, editorDocument, find, move, save, readFile } = await openDiagram(xml);
  move('Task_1');
  if (way !== 'changed') await changeFile(null);
  await changeFile(otherXml);
  expect(find('Task_1')).toMatchObject({ x: 210, businessObject: { name: 'Pack' } });
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: true, metadata: { fileChangedFromOutside: true } });
  await save();
  expect(readFile()).toContain('<dc:Bounds x="210" y="80"');
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: false, metadata: { fileChangedFromOutside: false } });
});

test.each(['<definitions', '<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL"/>', ''])(
  'the diagram outlasts a file that became unreadable, and saving restores it: %s',
  async (broken) => {
    const { changeFile, editorDocument, find, save, readFile } = await openDiagram(xml);
    await changeFile(otherXml);
    await changeFile(broken);
    expect(editorDocument).toMatchObject({ hasUnsavedChanges: true, metadata: { errorOnReloadingFile: true } });
    expect(find('Task_1').businessObject.name).toBe('Wrap');
    await save();
    expect(readFile()).toBe(otherXml);
  },
);
