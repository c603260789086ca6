/*
 * Works out what the board view and the Markdown export show: counts, order, grid cells and
 * recommendations. The functions only read the board and return new values, so they can be called
 * at every render. Types and kinds of waste are compared by their string keys.
 */
import type { Board, Lane, Step } from './board';
import { WASTE_TYPES } from './kinds';

export const UNNAMED = 'Unbenannt';

/**
 * The waste total counts marks, not steps: a step with two kinds of waste adds 2.
 */
export function getStats({ lanes, steps }: Board) {
  return {
    totalSteps: steps.length,
    totalLanes: lanes.length,
    mediaBreaks: countType(steps, 'media_break'),
    waitSteps: countType(steps, 'wait'),
    totalWaste: steps.flatMap(({ waste }) => waste).length,
  };
}

/** How many steps carry each kind of waste. */
export function countWaste(steps: Step[]) {
  return WASTE_TYPES.map((type) => ({ type, count: steps.filter(({ waste }) => waste.includes(type.key)).length }));
}

export function getLaneName({ lanes }: Board, laneId: number): string {
  return lanes.find(({ id }) => id === laneId)?.name ?? 'Unbekannt';
}

export function getStepsInOrder(steps: Step[]): Step[] {
  // A sorted copy, as the board's own list must stay as it is. Steps in the same column keep their
  // order.
  return steps.toSorted((a, b) => a.col - b.col);
}

/** What lies in each column of a lane. */
export function getCells({ id }: Lane, steps: Step[], columnCount: number): (Step | null)[] {
  // Columns count from 1, the index from 0. With three columns and steps in 1 and 3 the result is
  // step, null, step.
  return Array.from({ length: columnCount }, (_, index) => steps.find(({ laneId, col }) => laneId === id && col === index + 1) ?? null);
}

export function getRecommendations(board: Board): string[] {
  const { lanes, steps } = board;
  if (steps.length === 0) return ['Beginnen Sie mit der Erfassung der Prozessschritte.'];
  // Rework is a kind of waste, unlike the three step types counted below.
  const rework = steps.filter(({ waste }) => waste.includes('rework')).length;
  const rules: [count: number, text: string][] = [
    [countType(steps, 'media_break'), 'Medienbruch/Medienbrueche erkannt - einheitliche Systeme oder Integrationen pruefen.'],
    [countType(steps, 'wait'), 'Wartezeit(en) - Parallelisierung oder Automatisierung pruefen.'],
    [countType(steps, 'handoff'), 'Uebergabe(n) - Prozessverantwortliche definieren, Uebergaben minimieren.'],
    [rework, 'Schritt(e) mit Nacharbeit - Qualitaetssicherung verbessern.'],
  ];
  const texts = rules.filter(([count]) => count > 0).map(([count, text]) => `${count} ${text}`);
  // Marks set, divided by all that could be set. The return above for an empty board keeps the
  // divisor from being 0.
  if (getStats(board).totalWaste / (steps.length * WASTE_TYPES.length) > 0.3)
    texts.push('Hoher Verschwendungsanteil - Prozess grundlegend ueberarbeiten.');
  for (const { id, name } of lanes) {
    const count = steps.filter(({ laneId }) => laneId === id).length;
    // More than half is needed: 4 of 6 steps count, 3 of 6 don't. So at most one lane can be
    // named, and boards of one or two steps name none.
    if (steps.length > 2 && count > steps.length / 2) texts.push(`Engpass in "${name}" - ${count} von ${steps.length} Schritten.`);
  }
  return texts.length ? texts : ['Keine offensichtlichen Verschwendungen erkannt. Prozess weiter detaillieren.'];
}

const countType = (steps: Step[], key: string): number => steps.filter(({ type }) => type === key).length;
