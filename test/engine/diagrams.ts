import { node } from '../process-model/parseDiagram';

/** A diagram with these processes, each given by its id and its content. */
export const diagram = (processes: Record<string, string>, definitions = '', id = 'Shop') => `<?xml version="1.0" encoding="UTF-8"?>
<bpmn:definitions xmlns:bpmn="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:camunda="http://camunda.org/schema/1.0/bpmn"
  xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance" id="${id}">
  ${definitions}
  ${Object.entries(processes)
    .map(([processId, content]) => `<bpmn:process id="${processId}" isExecutable="true">${content}</bpmn:process>`)
    .join('\n')}
</bpmn:definitions>`;

/** Sequence flows along a path: "Start -> Pay -> End" gives two. What stands in brackets is the condition of the flow before it. */
export function path(text: string): string {
  const ids = text.split('->').map((part) => part.trim());
  return ids
    .slice(1)
    .map((target, index) => {
      const [, source = '', condition] = /^(\S+)(?:\s+\[(.*)\])?$/.exec(ids[index]!)!;
      const id = target.replace(/\s.*/, '');
      const expression =
        condition && `<bpmn:conditionExpression xsi:type="bpmn:tFormalExpression"><![CDATA[${condition}]]></bpmn:conditionExpression>`;
      return `<bpmn:sequenceFlow id="${source}-${id}" sourceRef="${source}" targetRef="${id}">${expression ?? ''}</bpmn:sequenceFlow>`;
    })
    .join('');
}

export const script = (id: string, text: string, more = '') =>
  node('scriptTask', id, [], [], `${more}<bpmn:script><![CDATA[${text}]]></bpmn:script>`);

export const attached = (id: string, host: string, definition: string, attributes = '') =>
  `<bpmn:boundaryEvent id="${id}" attachedToRef="${host}" ${attributes}>${definition}</bpmn:boundaryEvent>`;
