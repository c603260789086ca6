/** "2026-03-05 09:07:00" in local time. A text is given back: it is what somebody typed into a filter. */
export function getHumanizedDateTime(value?: Date | string | null): string {
  if (!value) return '';
  if (!(value instanceof Date) || Number.isNaN(value.getTime())) return String(value);
  const date = [String(value.getFullYear()).padStart(4, '0'), pad(value.getMonth() + 1), pad(value.getDate())].join('-');
  return `${date} ${getTime(value)}`;
}

/** The time alone for today. */
export function getHumanizedTimeAndOmitDateForToday(value?: Date | null): string {
  if (!value) return '';
  return value.toDateString() === new Date().toDateString() ? getTime(value) : getHumanizedDateTime(value);
}

/** "1d 1h 1m 1s"; times below a second in milliseconds. */
export function getHumanizedDurationFromValue(milliseconds?: number | null): string {
  if (!milliseconds) return '--';
  if (milliseconds < 1000) return `${milliseconds}ms`;
  const seconds = Math.floor(milliseconds / 1000);
  const parts: [value: number, unit: string][] = [
    [Math.floor(seconds / 86_400), 'd'],
    [Math.floor(seconds / 3600) % 24, 'h'],
    [Math.floor(seconds / 60) % 60, 'm'],
    [seconds % 60, 's'],
  ];
  const first = parts.findIndex(([value]) => value > 0);
  return parts
    .slice(first)
    .map(([value, unit]) => value + unit)
    .join(' ');
}

const pad = (value: number): string => String(value).padStart(2, '0');
const getTime = (date: Date): string => [date.getHours(), date.getMinutes(), date.getSeconds()].map(pad).join(':');
