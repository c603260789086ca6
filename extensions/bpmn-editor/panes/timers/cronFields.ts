/**
 * Converts between a cron expression and six named fields, and puts the fields into German words.
 * Parsing and formatting share one ordered list of names, so each part returns to its place; an
 * expression of five parts gains a leading 0 for the seconds. Fields stay text throughout and are
 * not checked, so lists, steps and ranges pass through as written.
 */
export interface CronFields {
  second: string;
  minute: string;
  hour: string;
  dayOfMonth: string;
  month: string;
  dayOfWeek: string;
}

/** In the order of the expression. */
const names = ['second', 'minute', 'hour', 'dayOfMonth', 'month', 'dayOfWeek'] as const satisfies (keyof CronFields)[];

/** By the value in the expression. */
export const weekdays = new Map(['So', 'Mo', 'Di', 'Mi', 'Do', 'Fr', 'Sa'].map((label, index) => [`${index}`, label]));
/**
 * Counts from 1, unlike the weekdays, which count from 0: "1" is "Jan" here but "Mo" there.
 */
export const months = new Map(
  ['Jan', 'Feb', 'Mär', 'Apr', 'Mai', 'Jun', 'Jul', 'Aug', 'Sep', 'Okt', 'Nov', 'Dez'].map((label, index) => [`${index + 1}`, label]),
);

/** Of an expression with another count of parts: every minute. */
export function parseCronFields(expression: string): CronFields {
  // "0 12 * * 1" has five parts and becomes second 0, minute 0, hour 12, weekday 1. An empty text
  // splits into one empty part and so takes the default.
  const parts = expression.trim().split(/\s+/);
  const all = parts.length === 5 ? ['0', ...parts] : parts.length === 6 ? parts : ['0', '*', '*', '*', '*', '*'];
  return Object.fromEntries(names.map((name, index) => [name, all[index]])) as unknown as CronFields;
}

export const formatCronFields = (fields: CronFields): string => names.map((name) => fields[name]).join(' ');

/** Adds the value to the list of the field or takes it out. */
export function toggleListEntry(field: string, value: string): string {
  // A star stands for no single choice: toggling "3" on "*" gives "3", not "*,3".
  const entries = field === '*' ? [] : field.split(',');
  const others = entries.filter((entry) => entry !== value);
  // An equal length means that the value was not in the list.
  if (others.length === entries.length) others.push(value);
  // Sorts by number, since as text "10" would come before "2". An emptied list turns into a star,
  // so that the field is not missing in the expression.
  return others.sort((left, right) => Number.parseInt(left, 10) - Number.parseInt(right, 10)).join(',') || '*';
}

export function describeCronFields({ second, minute, hour, dayOfMonth, month, dayOfWeek }: CronFields): string {
  // Parts that need no words yield `false` and are filtered out: "0 0 9 * * 1" becomes "bei Minute
  // 0, um 9 Uhr, an Mo".
  const phrases = [
    second !== '0' && second !== '*' && (describeStep(second, 'Sekunden') ?? `bei Sekunde ${second}`),
    minute === '*'
      ? 'jede Minute'
      : (describeStep(minute, 'Minuten') ?? (minute.includes(',') ? `bei Minuten ${minute}` : `bei Minute ${minute}`)),
    hour === '*' ? 'jede Stunde' : (describeStep(hour, 'Stunden') ?? `um ${hour} Uhr`),
    dayOfMonth !== '*' && (describeStep(dayOfMonth, 'Tage') ?? `am ${dayOfMonth}. des Monats`),
    month !== '*' && `im ${nameEntries(month, months)}`,
    dayOfWeek !== '*' && `an ${nameEntries(dayOfWeek, weekdays)}`,
  ];
  return phrases.filter(Boolean).join(', ');
}

function describeStep(field: string, unit: string): string | null {
  return field.includes('/') ? `alle ${field.split('/')[1]} ${unit}` : null;
}

/**
 * Entries without a label, such as the range "1-5", stay as they are.
 */
function nameEntries(field: string, labels: Map<string, string>): string {
  return field
    .split(',')
    .map((entry) => labels.get(entry) ?? entry)
    .join(', ');
}
