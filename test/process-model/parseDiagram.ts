/*
 * Builds BPMN XML from small strings and parses it. The fragments can be joined or nested, and the
 * wrapper declares the prefixes that they use. Texts are inserted unescaped, so a caller has to
 * escape quotes and ampersands, and can also pass markup on purpose.
 */
import { BpmnModelParser } from '../../engine-client/process-model/BpmnModelParser';

const namespaces = `xmlns:bpmn="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:camunda="http://camunda.org/schema/1.0/bpmn"
  xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance"`;

export const parseXml = (xml: string) => new BpmnModelParser().parseXmlToObjectModel(xml);

/** Parses a diagram whose only process, `Order`, has the given content. */
export const parseDiagram = (process: string, definitions = '') =>
  parseXml(`<?xml version="1.0" encoding="UTF-8"?>
<bpmn:definitions ${namespaces} id="Shop">
  ${definitions}
  <bpmn:process id="Order" isExecutable="true">${process}</bpmn:process>
</bpmn:definitions>`);

/**
 * `definitions` takes what stands beside the process, such as messages, errors or the
 * collaboration with its pool.
 */
export async function parseProcess(process: string, definitions?: string) {
  return (await parseDiagram(process, definitions)).processes[0]!;
}

export const properties = (values: Record<string, string>) =>
  `<bpmn:extensionElements><camunda:properties>${Object.entries(values)
    .map(([name, value]) => `<camunda:property name="${name}" value="${value}" />`)
    .join('')}</camunda:properties></bpmn:extensionElements>`;

/** A flow node with its flows, and a flow: `flow('A', 'B')` has the id "A-B". */
export const node = (tag: string, id: string, incoming: string[] = [], outgoing: string[] = [], content = '') =>
  `<bpmn:${tag} id="${id}">${incoming.map((from) => `<bpmn:incoming>${from}-${id}</bpmn:incoming>`).join('')}${outgoing
    .map((to) => `<bpmn:outgoing>${id}-${to}</bpmn:outgoing>`)
    .join('')}${content}</bpmn:${tag}>`;
/**
 * The id has to match what `node` writes: `node('task', 'B', ['A'])` lists "A-B" as incoming.
 */
export const flow = (from: string, to: string) => `<bpmn:sequenceFlow id="${from}-${to}" sourceRef="${from}" targetRef="${to}" />`;
