/*
 * Pure edits of a board: each returns a board and leaves the one passed in untouched, which lets
 * them run inside edit. Ids and columns for new entries are derived from the highest in use.
 */
import { type Board, LANE_COLORS, newStep, type Step } from './board';

export function addLane(board: Board, newLaneName: string): Board {
  const name = newLaneName.trim();
  if (!name) return board;
  const { lanes } = board;
  // Colours repeat after the eighth lane: the ninth has index 8, and 8 % 8 is 0, the first colour.
  return { ...board, lanes: [...lanes, { id: getNextId(lanes), name, color: LANE_COLORS[lanes.length % LANE_COLORS.length]! }] };
}

/** Its steps go with it. */
export function deleteLane(board: Board, laneId: number): Board {
  return {
    ...board,
    lanes: board.lanes.filter(({ id }) => id !== laneId),
    steps: board.steps.filter((step) => step.laneId !== laneId),
  };
}

/** Behind all other steps, whatever their lanes. */
export function addStep(board: Board, laneId: number): Board {
  const { steps } = board;
  return { ...board, steps: [...steps, { ...newStep, id: getNextId(steps), laneId, col: getColumnCount(steps) + 1 }] };
}

/** Leaves its column empty. */
export function deleteStep(board: Board, stepId: number): Board {
  return { ...board, steps: board.steps.filter(({ id }) => id !== stepId) };
}

export function updateStep(board: Board, stepId: number, change: Partial<Step>): Board {
  return { ...board, steps: board.steps.map((step) => (step.id === stepId ? { ...step, ...change } : step)) };
}

export function toggleWaste(board: Board, stepId: number, key: string): Board {
  // The step must exist, or the destructuring throws.
  const { waste } = board.steps.find(({ id }) => id === stepId)!;
  return updateStep(board, stepId, { waste: waste.includes(key) ? waste.filter((other) => other !== key) : [...waste, key] });
}

export function getColumnCount(steps: Step[]): number {
  // The 0 covers an empty list, for which Math.max would give -Infinity.
  return Math.max(0, ...steps.map(({ col }) => col));
}

export function getNextId(items: { id: number }[]): number {
  // Gaps are not filled, but the highest id is used again once its owner is deleted.
  return Math.max(0, ...items.map(({ id }) => id)) + 1;
}
