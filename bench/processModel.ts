/*
 * Measures the process model parser against the bpmn-moddle package, and then how long it takes to
 * walk back through a process with many branches. Both get their input from a generator that
 * writes a chain of diamonds as BPMN XML, with shapes and extension elements. Each result is the
 * median of 40 runs and is printed beside its limit.
 */
import { BpmnModdle } from 'bpmn-moddle';
import camunda from 'camunda-bpmn-moddle/resources/camunda.json';
import { BpmnModelParser } from '../engine-client/process-model/BpmnModelParser';
import { ProcessModelFacade } from '../engine-client/process-model/ProcessModelFacade';

/** A chain of diamonds: each is a split, two tasks and a join. It has five elements per diamond and six flows. */
function drawDiamonds(count: number): string {
  const elements: string[] = [];
  const shapes: string[] = [];
  const flows: string[] = [];
  // The id is made of both ends, and the incoming and outgoing entries of the elements spell it in
  // the same way. Change one of them, and the references lead nowhere.
  const connect = (from: string, to: string) => {
    flows.push(`<bpmn:sequenceFlow id="${from}-${to}" sourceRef="${from}" targetRef="${to}" />`);
    const points = '<di:waypoint x="10" y="20" /><di:waypoint x="60" y="20" />';
    shapes.push(`<bpmndi:BPMNEdge id="${from}-${to}_di" bpmnElement="${from}-${to}">${points}</bpmndi:BPMNEdge>`);
  };
  const add = (tag: string, id: string, incoming: string[], outgoing: string[]) => {
    const ends = [
      ...incoming.map((from) => `<bpmn:incoming>${from}-${id}</bpmn:incoming>`),
      ...outgoing.map((to) => `<bpmn:outgoing>${id}-${to}</bpmn:outgoing>`),
    ];
    const settings = `<bpmn:extensionElements><camunda:properties><camunda:property name="engine.runPreScript" value="return 1;" />
      </camunda:properties></bpmn:extensionElements>`;
    elements.push(`<bpmn:${tag} id="${id}" name="Step ${id}">${settings}${ends.join('')}</bpmn:${tag}>`);
    const bounds = '<dc:Bounds x="10" y="20" width="100" height="80" />';
    shapes.push(`<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}">${bounds}</bpmndi:BPMNShape>`);
    // Only the outgoing side draws the flow. If the incoming side did so too, each flow would be
    // there twice under one id.
    for (const to of outgoing) connect(id, to);
  };
  add('startEvent', 'start', [], ['split0']);
  // The first split hangs on the start event and the last join leads to the end event. With a
  // count of 2, join0 leads to split1 and join1 to the end. The count must be at least 1, as the
  // start event names split0 in any case.
  for (let i = 0; i < count; i++) {
    add('parallelGateway', `split${i}`, [i ? `join${i - 1}` : 'start'], [`a${i}`, `b${i}`]);
    add('task', `a${i}`, [`split${i}`], [`join${i}`]);
    add('task', `b${i}`, [`split${i}`], [`join${i}`]);
    add('parallelGateway', `join${i}`, [`a${i}`, `b${i}`], [i < count - 1 ? `split${i + 1}` : 'end']);
  }
  add('endEvent', 'end', [`join${count - 1}`], []);
  return `<?xml version="1.0" encoding="UTF-8"?>
<bpmn:definitions xmlns:bpmn="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
  xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:di="http://www.omg.org/spec/DD/20100524/DI"
  xmlns:camunda="http://camunda.org/schema/1.0/bpmn" id="Diamonds">
  <bpmn:process id="Process">${elements.join('\n')}${flows.join('\n')}</bpmn:process>
  <bpmndi:BPMNDiagram id="Diagram"><bpmndi:BPMNPlane id="Plane" bpmnElement="Process">${shapes.join('\n')}</bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</bpmn:definitions>`;
}

async function measure(run: () => unknown): Promise<number> {
  const times: number[] = [];
  for (let i = 0; i < 40; i++) {
    const start = performance.now();
    await run();
    times.push(performance.now() - start);
  }
  // Index 20 of 40 sorted times is the upper median, so a few slow runs, such as the first ones,
  // hardly count.
  return times.sort((a, b) => a - b)[20]!;
}

const thousandElements = drawDiamonds(100); // 402 flow nodes and 601 flows
const parser = new BpmnModelParser();
const ours = await measure(() => parser.parseXmlToObjectModel(thousandElements));
/**
 * Here each run also makes its BpmnModdle object, while the parser above is made once and used for
 * all runs.
 */
const kit = await measure(() => new BpmnModdle({ camunda }).fromXML(thousandElements));
console.log(
  `parsing 1,000 elements: ${ours.toFixed(1)} ms, ${(ours / kit).toFixed(2)} of the modelling kit's ${kit.toFixed(1)} ms (at most 0.5)`,
);

/**
 * Each diamond doubles the number of ways through the process: 25 of them give 2^25, more than 33
 * million, with only 102 flow nodes. A walk that followed each way on its own would not come to an
 * end in reasonable time.
 */
const { processes } = await parser.parseXmlToObjectModel(drawDiamonds(25));
const facade = new ProcessModelFacade(processes[0]!);
const end = facade.getFlowNodeById('end')!;
const walk = await measure(() => facade.traversePreviousFlowNodesFor(end));
console.log(`walking back 25 diamonds: ${walk.toFixed(3)} ms (at most 50)`);
