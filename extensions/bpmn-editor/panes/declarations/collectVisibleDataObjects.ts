/*
 * Finds the data objects that an element can reach, by walking outwards through the subprocesses
 * that contain it and then adding the process of the pool around them. The ids of all direct
 * children on the way are collected, and the data objects are filtered by them at the end, which
 * keeps the order of the given elements.
 */
import type { BpmnElement, BpmnElementOf } from '../../shared/elements/BpmnElement';
import { BpmnElementKind as Kind } from '../../shared/elements/BpmnElementKind';

/** Those that lie directly in the subprocesses around the element or in the process of its pool. Without an element: all. */
export function collectVisibleDataObjects(elements: BpmnElement[], elementId?: string): BpmnElement[] {
  const dataObjects = elements.filter(({ type }) => type === Kind.DataObject);
  if (!elementId) return dataObjects;
  const subprocesses = elements.filter(isSubprocess);
  const findParent = (id: string) => subprocesses.find(({ childrenIds }) => childrenIds.includes(id));
  // For a task in subprocess B, itself in A, this becomes [task, B, A].
  const path = [elementId];
  const visibleIds = new Set<string>();
  // The check against the path ends the walk if subprocesses contain each other in a circle.
  for (let parent = findParent(elementId); parent && !path.includes(parent.id); parent = findParent(parent.id)) {
    path.push(parent.id);
    for (const id of parent.childrenIds) visibleIds.add(id);
  }
  const processes = elements.flatMap((element) => (isPool(element) && element.process ? element.process : []));
  // Any id on the path may be the direct child of the process: the element itself or the outermost
  // subprocess. If no process matches, only the children of the subprocesses count.
  const process = processes.find(({ childrenIds }) => path.some((id) => childrenIds.includes(id)));
  for (const id of process?.childrenIds ?? []) visibleIds.add(id);
  return dataObjects.filter(({ id }) => visibleIds.has(id));
}

const isSubprocess = (element: BpmnElement): element is BpmnElementOf<Kind.Subprocess | Kind.EventSubprocess> =>
  element.type === Kind.Subprocess || element.type === Kind.EventSubprocess;

const isPool = (element: BpmnElement): element is BpmnElementOf<Kind.Participant> => element.type === Kind.Participant;
