/*
 * Lets the user pick a named time range or two dates of their own. The parent owns the range in
 * force and gets each change through setTimeRange; the local state merely remembers the custom
 * dates.
 */
import { useState } from 'react';
import { type HeatmapTimeRange, timeRangeNames } from './timeRange';

interface Props {
  timeRange: HeatmapTimeRange;
  setTimeRange(timeRange: HeatmapTimeRange): void;
}

const bounds = [
  ['startDate', 'Start Date:'],
  ['endDate', 'End Date:'],
] as const;

export function TimePeriod({ timeRange, setTimeRange }: Props) {
  const isCustom = typeof timeRange !== 'string';
  // Starts empty when a named range is in force, so choosing 'custom' then passes on a range
  // without bounds.
  const [custom, setCustom] = useState(isCustom ? timeRange.custom : {}); // kept while another range is chosen
  const setBound = (name: 'startDate' | 'endDate', value: string) => {
    // A cleared input gives an empty text, stored as undefined, which means no bound on that side.
    // The other date is carried over.
    const changed = { ...custom, [name]: value || undefined };
    setCustom(changed);
    // Passes the new object, because custom still holds the old dates until the next drawing.
    setTimeRange({ custom: changed });
  };
  return (
    <>
      <label>
        Time Period:
        <select
          className="app-sdk-input"
          value={isCustom ? 'custom' : timeRange}
          onChange={({ target }) => setTimeRange(target.value === 'custom' ? { custom } : (target.value as HeatmapTimeRange))}
        >
          {Object.entries({ ...timeRangeNames, custom: 'Custom' }).map(([value, name]) => (
            <option key={value} value={value}>
              {name}
            </option>
          ))}
        </select>
      </label>
      {isCustom &&
        bounds.map(([name, label]) => (
          <label key={name}>
            {label}
            <input
              type="datetime-local"
              className="app-sdk-input"
              value={custom[name] ?? ''}
              onChange={({ target }) => setBound(name, target.value)}
            />
          </label>
        ))}
    </>
  );
}
