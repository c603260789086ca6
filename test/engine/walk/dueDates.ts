import { addDuration } from '../../../base/addDuration';
import { BadRequestError } from '../../../engine-client/errors/errors';
import { TimerType } from '../../../engine-client/process-model/enumerations';

/** When a timer fires that starts now. */
export function getDueDate(type: TimerType | undefined, value: string, now = new Date()): Date {
  const date =
    type === TimerType.timeCycle
      ? getNextCronDate(value, now)
      : type === TimerType.timeDuration
        ? addDuration(value, now)
        : new Date(value.trim().replace(' ', 'T'));
  if (!date || Number.isNaN(date.getTime())) throw new BadRequestError(`'${value}' is no ${type ?? 'timer'} that the engine understands.`);
  return date;
}

/** The next date of a crontab of five fields, or six with the seconds in front; null when there is none within ten years. */
export function getNextCronDate(crontab: string, from: Date): Date | null {
  const fields = crontab.trim().split(/\s+/);
  if (fields.length === 5) fields.unshift('0');
  const ranges: [number, number][] = [[0, 59], [0, 59], [0, 23], [1, 31], [1, 12], [0, 7]]; // biome-ignore format: one row
  if (fields.length !== ranges.length) return null;
  const [seconds, minutes, hours, days, months, weekdays] = ranges.map((range, index) => readCronField(fields[index]!, range));
  if (!seconds || !minutes || !hours || !days || !months || !weekdays) return null;
  if (weekdays.includes(7)) weekdays.push(0);
  // with both given, either the day of the month or the day of the week has to match
  const eitherDay = !fields[3]!.startsWith('*') && !fields[5]!.startsWith('*');
  const date = new Date(from);
  date.setHours(0, 0, 0, 0);
  for (let day = 0; day < 3660; day++, date.setDate(date.getDate() + 1)) {
    const matches = [days.includes(date.getDate()), weekdays.includes(date.getDay())];
    if (!months.includes(date.getMonth() + 1) || !(eitherDay ? matches.some(Boolean) : matches.every(Boolean))) continue;
    for (const hour of hours) {
      for (const minute of minutes) {
        for (const second of seconds) {
          const candidate = new Date(date);
          candidate.setHours(hour, minute, second);
          if (candidate > from) return candidate;
        }
      }
    }
  }
  return null;
}

/** The values that "*", "5", "1-5", "*\/10" or a list of these stand for; null when it is none of them. */
function readCronField(field: string, [min, max]: [number, number]): number[] | null {
  const values = new Set<number>();
  for (const part of field.split(',')) {
    const match = /^(?:\*|(\d+)(?:-(\d+))?)(?:\/(\d+))?$/.exec(part);
    if (!match) return null;
    const [, first, last, step] = match;
    const end = Number(last ?? (first && !step ? first : max));
    if (Number(first ?? min) < min || end > max || Number(step ?? 1) < 1) return null;
    for (let value = Number(first ?? min); value <= end; value += Number(step ?? 1)) values.add(value);
  }
  return [...values].sort((a, b) => a - b);
}
