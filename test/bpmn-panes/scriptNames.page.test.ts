/*
 * Checks in a real editor which data objects a script is offered by name, and that hovering over
 * such a name leads back to its element. The diagram places data objects beside the script, around
 * it and out of its reach. A single test goes the whole way: type, ask for suggestions, complete a
 * name, hover over it and click the link. The handler for command links has to be installed before
 * that click.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { installCommandLinkHandler } from '../../workbench/commands/commandLinks';
import { askForSuggestions, patient } from '../code-editor/suggestions';
import { openFragments } from './openFragments';

/**
 * The name holds the end of a block comment and the form of a Markdown link, so it shows whether a
 * name passes through such texts letter by letter.
 */
const name = 'Count */ [me](http://evil.example)';

const shape = (id: string, x: number, width = 100) =>
  `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}" isExpanded="true"><dc:Bounds x="${x}" y="100" width="${width}" height="80"/></bpmndi:BPMNShape>`;

/**
 * The position in this list gives the place in the drawing: at 150 per step and a width of 100,
 * Own starts at 0 and Outer at 150.
 */
const ids = ['Own', 'Outer', 'Inner', 'Deep', 'Near', 'Script-1', 'Sibling', 'Hidden', 'Foreign'];

/** A script two subprocesses deep, and data objects in reach and out of reach of it. */
const nested = `<?xml version="1.0" encoding="UTF-8"?>
<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
    xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" id="Definitions_1">
  <collaboration id="Collaboration_1">
    <participant id="Pool_1" processRef="Process_1"/><participant id="Pool_2" processRef="Process_2"/>
  </collaboration>
  <process id="Process_1">
    <dataObject id="Data_1"/><dataObjectReference id="Own" dataObjectRef="Data_1"/>
    <subProcess id="Outer">
      <dataObjectReference id="Near" dataObjectRef="Data_1"/>
      <subProcess id="Inner" triggeredByEvent="true">
        <dataObjectReference id="Deep" name="${name}" dataObjectRef="Data_1"/>
        <scriptTask id="Script-1"/>
      </subProcess>
    </subProcess>
    <subProcess id="Sibling"><dataObjectReference id="Hidden" dataObjectRef="Data_1"/></subProcess>
  </process>
  <process id="Process_2"><dataObjectReference id="Foreign" dataObjectRef="Data_1"/></process>
  <bpmndi:BPMNDiagram id="Diagram_1"><bpmndi:BPMNPlane id="Plane_1" bpmnElement="Collaboration_1">
    ${shape('Pool_1', 0, 2000)}${shape('Pool_2', 2000, 900)}
    ${ids.map((id, index) => shape(id, index * 150)).join('')}
  </bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`;

test('a script is completed with what its element can reach, and an element leads there from its name', async () => {
  const { halvek, model, open } = await openFragments(nested);
  installCommandLinkHandler(halvek);
  await open('bpmn.script', 'Script-1');
  await userEvent.keyboard('dataObjects.');
  // The script reaches its own subprocess (Deep), the one around it (Near) and the process (Own).
  // Hidden lies in a sibling subprocess and Foreign in another process, so neither is offered.
  await expect.poll(askForSuggestions, patient).toEqual(['Deep', 'Near', 'Own']);

  await userEvent.keyboard('Deep{Escape}');
  const hover = async () => {
    await userEvent.hover([...document.querySelectorAll('.editor__content .view-line span span')].at(-1)!); // drawn anew once it is coloured
    return document.querySelector('.monaco-hover-content')?.textContent;
  };
  await expect.poll(hover, patient).toContain(name);
  const getLinks = () => [...document.querySelectorAll<HTMLElement>('.monaco-hover-content a')].filter((link) => link.textContent);
  // Exactly one link may appear: the link form inside the element's name must stay plain text.
  await expect.poll(() => getLinks().map((link) => link.textContent)).toEqual(['Jump to Element in Solution']);
  getLinks()[0]!.click();
  await expect.poll(() => model.selection.getOnlyElementOrNull()?.id).toBe('Deep');
});
