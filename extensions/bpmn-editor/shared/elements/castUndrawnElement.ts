/*
 * Builds records straight from the model, for the definitions and for a process that has no
 * element of its own on the canvas. With no element to ask, the flows and attachments are
 * constants.
 */
import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import type { BpmnElementOf } from './BpmnElement';
import { BpmnElementKind } from './BpmnElementKind';

/**
 * These arrays are shared by all records made here, so nobody may change them in place.
 */
const withoutDiagram = { documentation: '', customProperties: null, incomingFlows: [], outgoingFlows: [], attachedElements: [] };

export function castDefinitionToBpmnElement(definitions: ModdleElement): BpmnElementOf<BpmnElementKind.Definition> {
  const { id, name, exporter, exporterVersion } = definitions;
  return { type: BpmnElementKind.Definition, __internalModdleId: id, id, name, exporter, exporterVersion, ...withoutDiagram };
}

/** Of a process that only its pool shows. */
export function castProcessToBpmnElement(process: ModdleElement): BpmnElementOf<BpmnElementKind.Process> {
  // The children are the direct flow elements only: what lies inside a subprocess is not listed.
  const { id, name, flowElements = [] } = process;
  return {
    type: BpmnElementKind.Process,
    __internalModdleId: id,
    id,
    name,
    isExecutable: process.isExecutable === true,
    version: process.get('camunda:versionTag'),
    childrenIds: flowElements.map((element: ModdleElement) => element.id),
    ...withoutDiagram,
  };
}
