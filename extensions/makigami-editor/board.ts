/*
 * Defines the data of a board, the board a new file starts with and the reading of a stored one.
 * Steps point to their lane by id, and newStep supplies the values of a blank step in all these
 * places.
 */
import type { CanvasContent } from './shared/CanvasType';
import { readList } from './shared/readRecord';

export interface Lane {
  id: number;
  name: string;
  color: string;
}

export interface Step {
  id: number;
  laneId: number;
  /** The position in the process, counted from 1 across all lanes. */
  col: number;
  type: string;
  title: string;
  medium: string;
  duration: string;
  waste: string[];
  notes: string;
}

/** A process: each step lies in one lane and one column. */
export interface Board extends CanvasContent {
  lanes: Lane[];
  steps: Step[];
}

export const LANE_COLORS = ['#3b82f6', '#10b981', '#f59e0b', '#ef4444', '#8b5cf6', '#ec4899', '#06b6d4', '#84cc16'] as const;

/**
 * A template to be spread into a new object. Copies share its waste array, so that array must be
 * replaced and never changed in place.
 */
export const newStep: Step = { id: 1, laneId: 1, col: 1, type: 'task', title: '', medium: '', duration: '', waste: [], notes: '' };

export function getDefaultData(): Board {
  return {
    version: 1,
    lanes: ['Kunde', 'Vertrieb', 'Buchhaltung'].map((name, index) => ({ id: index + 1, name, color: LANE_COLORS[index]! })),
    steps: [{ ...newStep, title: 'Bestellung aufgeben (Beispiel)', medium: 'E-Mail', duration: '5 min' }],
  };
}

export function readFile(file: Record<string, unknown>): Board {
  // The file overrides the empty lists, but version, lanes and steps stay first in key order.
  const ordered = { version: 1, lanes: [], steps: [], ...file };
  return {
    ...ordered,
    version: 1,
    lanes: readList<Lane>(ordered.lanes, { id: 1, name: '', color: LANE_COLORS[0] }),
    steps: readList(ordered.steps, newStep),
  };
}
