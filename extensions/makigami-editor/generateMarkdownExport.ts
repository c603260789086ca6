/*
 * Writes the board as a Markdown report, with a section for each lane followed by waste table,
 * summary and recommendations. The figures come from the same functions as those on screen, so
 * both agree. Everything is gathered as a list of lines and joined at the end.
 */
import { countWaste, getRecommendations, getStats, getStepsInOrder } from './analysis';
import type { Board, Lane, Step } from './board';
import { getStepType, WASTE_TYPES } from './kinds';
import { getPercent, writeTableRow } from './shared/exportText';

export function generateMarkdownExport(board: Board): string {
  const { lanes, steps } = board;
  const { totalSteps, totalLanes, mediaBreaks, waitSteps, totalWaste } = getStats(board);
  // The empty strings are blank lines, which keep headings, tables and lists apart in Markdown.
  const lines = [
    '# Makigami-Prozessanalyse',
    '',
    '## Prozessuebersicht',
    '',
    ...lanes.flatMap((lane) => [`### ${lane.name}`, '', ...describeLane(lane, steps), '']),
    '## Verschwendungsanalyse',
    '',
    '| Verschwendungsart | Anzahl | Anteil |',
    '|-------------------|--------|--------|',
    ...countWaste(steps).map(({ type, count }) => writeTableRow([type.label, count, `${getPercent(count, totalSteps)}%`])),
    '',
    '## Zusammenfassung',
    '',
    `- **${totalSteps}** Prozessschritte in **${totalLanes}** Swimlanes`,
    `- **${mediaBreaks}** Medienbrueche`,
    `- **${waitSteps}** Wartezeiten`,
    `- **${totalWaste}** Verschwendungen (Muda) gesamt`,
    '',
    '## Empfehlungen',
    '',
    ...getRecommendations(board).map((text) => `- ${text}`),
  ];
  return `${lines.join('\n')}\n`;
}

function describeLane({ id }: Lane, steps: Step[]): string[] {
  // Sorted by column, then numbered within the lane: steps in columns 2 and 5 appear as 1 and 2.
  const own = getStepsInOrder(steps).filter(({ laneId }) => laneId === id);
  if (own.length === 0) return ['*Keine Schritte*'];
  return [
    '| # | Typ | Titel | Medium | Dauer | Verschwendung | Notizen |',
    '|---|-----|-------|--------|-------|---------------|--------|',
    ...own.map(({ type, title, medium, duration, waste, notes }, index) =>
      writeTableRow([index + 1, getStepType(type).label, title, medium, duration, waste.map(getWasteLabel).join(', '), notes]),
    ),
  ];
}

/**
 * A key without a known kind of waste is written as it is, so no mark gets lost.
 */
const getWasteLabel = (key: string): string => WASTE_TYPES.find((type) => type.key === key)?.label ?? key;
