/**
 * Adds a drawing to BPMN text that has none, working on the text with regular expressions and no
 * XML parser. One pass over the tags gives each node a box from left to right, keyed by its id;
 * the sequence flows then become straight lines between those boxes. Shapes and edges go into a
 * single plane for the first process, just before the closing tag.
 */
interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/**
 * Groups: the slash of an end tag, the tag name and the id. The \\b keeps out longer names such as
 * timerEventDefinition, where Event is not the end of the word.
 */
const flowNode = /<(\/?)bpmn:(\w*(?:[tT]ask|Event|Gateway)|callActivity|subProcess|dataObjectReference)\b(?:[^>]*? id="([^"]+)")?/g;

/** Gives a diagram its drawing: all flow nodes and data objects side by side, and what a sub-process holds inside it. */
export function drawn(xml: string): string {
  const boxes = new Map<string, Box>();
  // Sub-processes whose end tag is still to come, the innermost last, so nested ones close in the
  // right order.
  const open: Box[] = [];
  let x = 0;
  for (const [, isEnd, tag, id] of xml.matchAll(flowNode)) {
    if (tag === 'subProcess' && isEnd) {
      const box = open.pop()!;
      // The width is known only now. With one task inside a sub-process at 0, the task sits at 20,
      // x moves on to 140, and the width becomes 140.
      box.width = x - box.x;
    } else if (!isEnd && id) {
      const isSubProcess = tag === 'subProcess';
      // Both kinds have their middle at y 80: 0 + 160 / 2 and 40 + 80 / 2. The edges rely on that.
      const box = isSubProcess ? { x, y: 0, width: 0, height: 160 } : { x, y: 40, width: 80, height: 80 };
      boxes.set(id, box);
      if (isSubProcess) open.push(box);
      x += isSubProcess ? 20 : 120;
    }
  }
  const shapes = [...boxes].map(
    ([id, box]) =>
      `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}" isExpanded="true"><dc:Bounds ${toAttributes(box)}/></bpmndi:BPMNShape>`,
  );
  const edges = [...xml.matchAll(/<bpmn:sequenceFlow id="([^"]+)" sourceRef="([^"]+)" targetRef="([^"]+)"/g)].map(
    ([, id, source, target]) => {
      const [from, to] = [boxes.get(source!)!, boxes.get(target!)!];
      // From the right side of the source to the left side of the target: boxes at 0 and 120 give
      // the points 80 and 120.
      const points = [from.x + from.width, to.x].map((end) => `<di:waypoint x="${end}" y="80"/>`);
      return `<bpmndi:BPMNEdge id="${id}_di" bpmnElement="${id}">${points.join('')}</bpmndi:BPMNEdge>`;
    },
  );
  const [, processId] = /<bpmn:process id="([^"]+)"/.exec(xml)!;
  return xml
    .replace(
      '<bpmn:definitions ',
      `<bpmn:definitions xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI" xmlns:dc="http://www.omg.org/spec/DD/20100524/DC"
        xmlns:di="http://www.omg.org/spec/DD/20100524/DI" `,
    )
    .replace(
      '</bpmn:definitions>',
      `<bpmndi:BPMNDiagram id="Drawing"><bpmndi:BPMNPlane id="Plane" bpmnElement="${processId}">
        ${shapes.join('\n')}\n${edges.join('\n')}</bpmndi:BPMNPlane></bpmndi:BPMNDiagram></bpmn:definitions>`,
    );
}

/**
 * The field names of a box are written as they are, so they must match the attributes of
 * dc:Bounds.
 */
const toAttributes = (box: Box): string =>
  Object.entries(box)
    .map(([name, value]) => `${name}="${value}"`)
    .join(' ');
