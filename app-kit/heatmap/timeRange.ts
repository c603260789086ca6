/*
 * Defines the time ranges and carries the chosen one to and from the address of the page. Reading
 * and writing use the same three parameters, so a written range can be read back later.
 */
import { editPageQuery } from '../editPageQuery';

/** Local times, as the browser's own inputs write them. */
interface CustomTimeRange {
  startDate?: string;
  endDate?: string;
}

export const timeRangeNames = {
  today: 'Today',
  yesterday: 'Yesterday',
  this_week: 'This Week',
  last_7_days: 'Last 7 Days',
  this_month: 'This Month',
  last_30_days: 'Last 30 Days',
  this_year: 'This Year',
  all: 'All Instances',
};

export type HeatmapTimeRange = keyof typeof timeRangeNames | { custom: CustomTimeRange };

/** The one in the address of the page. */
export function readTimeRange(): HeatmapTimeRange {
  const query = new URLSearchParams(location.search);
  const timeRange = query.get('timeRange');
  // A missing or empty parameter means 'today'.
  if (timeRange !== 'custom') return (timeRange || 'today') as HeatmapTimeRange;
  return { custom: { startDate: query.get('startDate') || undefined, endDate: query.get('endDate') || undefined } };
}

export function writeTimeRange(timeRange: HeatmapTimeRange): void {
  // A named range has no dates. Both stay undefined, and the loop below then deletes those that an
  // earlier custom range left in the address.
  const { startDate, endDate } = typeof timeRange === 'string' ? {} : timeRange.custom;
  const parameters = { timeRange: typeof timeRange === 'string' ? timeRange : 'custom', startDate, endDate };
  editPageQuery(
    (query) => {
      // Goes through undefined values too, since these are what removes a parameter.
      for (const [name, value] of Object.entries(parameters)) {
        if (value) query.set(name, value);
        else query.delete(name);
      }
    },
    { keepsFragment: false },
  );
}
