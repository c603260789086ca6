/*
 * Sorts a flat page of rows into groups, each led by the row at the top of its chain of embedded
 * sub-processes. Rows without a complete chain lead groups of their own, so no row is lost. Groups
 * and children keep the order of the rows.
 */
import type { RowGroup } from '../EngineListModel';
import type { ProcessInstanceListEntry } from './ProcessInstanceListEntry';

/** Folds the instances of embedded sub-processes, however deep, under the instance that runs them, as far as all between are listed. */
export function groupEmbeddedInstances(rows: ProcessInstanceListEntry[]): RowGroup<ProcessInstanceListEntry>[] {
  const byId = new Map(rows.map((row) => [row.processInstanceId, row]));
  const findRoot = (row: ProcessInstanceListEntry): ProcessInstanceListEntry | null => {
    const seen = new Set<ProcessInstanceListEntry>();
    let current: ProcessInstanceListEntry | undefined = row;
    // If C is embedded in B and B in A, the walk from C ends at A, the first row that isn't
    // embedded. An unlisted parent ends it with undefined, and the seen set stops a circle of
    // parents; both give null, and the row becomes its own root.
    while (current?.embeddedProcessModelId && !seen.has(current)) {
      seen.add(current);
      current = byId.get(current.parentProcessInstanceId ?? '');
    }
    return current && !seen.has(current) ? current : null;
  };
  const groups = new Map<ProcessInstanceListEntry, RowGroup<ProcessInstanceListEntry>>();
  const roots = rows.map((row) => findRoot(row) ?? row);
  // All groups must exist before children are added, because sorting can place a child ahead of
  // its root.
  for (const [index, row] of rows.entries()) if (roots[index] === row) groups.set(row, { row, children: [] });
  for (const [index, row] of rows.entries()) if (roots[index] !== row) groups.get(roots[index]!)!.children.push(row);
  return [...groups.values()];
}
