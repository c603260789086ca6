import { getPercent } from '../makigami-editor/shared/exportText';
import type { PilotData } from './pilotData';

const day = 24 * 60 * 60 * 1000;

export function countCheckedCriteria({ erfolgskriterien }: PilotData): number {
  return erfolgskriterien.filter(({ checked }) => checked).length;
}

export function getProgress(data: PilotData): number {
  return getPercent(countCheckedCriteria(data), data.erfolgskriterien.length);
}

/** Calendar days, negative after the go-live. Null without a date. */
export function getDaysUntilGoLive({ goLiveDatum }: PilotData): number | null {
  const goLive = Date.parse(goLiveDatum); // a date alone stands for its midnight in UTC
  if (Number.isNaN(goLive)) return null;
  const now = new Date();
  return Math.round((goLive - Date.UTC(now.getFullYear(), now.getMonth(), now.getDate())) / day);
}
