import { maxBy, memoize, sumBy } from 'es-toolkit';
import type { Column } from '../EngineList';
import type { EngineRow } from '../EngineListModel';
import { readCell } from './CellContent';

const context = new OffscreenCanvas(0, 0).getContext('2d')!;

const measureLetter = memoize((letter: string) => {
  context.font = getComputedStyle(document.body).font;
  return context.measureText(letter).width;
});

/** The row that needs the most room in a column. Thousands of texts are measured by their letters, which is near enough to choose one. */
export const findWidestRow = (rows: EngineRow[], column: Column): EngineRow =>
  maxBy(rows, (row) => sumBy([...(readCell(column, row).text ?? '')], measureLetter))!;
