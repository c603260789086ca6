/*
 * Sorts processes by one field and works out the next order after a click on a column.
 */
import type { Process } from './processes';

export interface SortConfig {
  field: keyof Process;
  direction: 'asc' | 'desc';
}

/** A second click on a column turns the order round. */
export function getNextSortConfig(current: SortConfig | null, field: keyof Process): SortConfig {
  // No order yet, or another column, starts ascending; a third click on the same column is
  // ascending again.
  return { field, direction: current?.field === field && current.direction === 'asc' ? 'desc' : 'asc' };
}

export function getSortedProcesses(processes: Process[], { field, direction }: SortConfig): Process[] {
  const sign = direction === 'asc' ? 1 : -1;
  // `toSorted` copies, so the canvas keeps its own order.
  return processes.toSorted((a, b) => sign * compare(a[field], b[field]));
}

/**
 * Text follows German collation and numbers their difference; other pairs count as equal and keep
 * their order.
 */
function compare(a: unknown, b: unknown): number {
  if (typeof a === 'string' && typeof b === 'string') return a.localeCompare(b, 'de');
  return typeof a === 'number' && typeof b === 'number' ? a - b : 0;
}
