export interface DurationFields {
  years: number;
  months: number;
  days: number;
  hours: number;
  minutes: number;
  seconds: number;
}

const form = /^P(?:(\d+)Y)?(?:(\d+)M)?(?:(\d+)D)?(?:T(?:(\d+)H)?(?:(\d+)M)?(?:(\d+)S)?)?$/;

/** All zero for a text of another form, such as one with weeks or fractions. */
export function parseIsoDuration(duration: string): DurationFields {
  const [years, months, days, hours, minutes, seconds] = (form.exec(duration) ?? []).slice(1).map((digits) => Number(digits ?? 0));
  return { years: years ?? 0, months: months ?? 0, days: days ?? 0, hours: hours ?? 0, minutes: minutes ?? 0, seconds: seconds ?? 0 };
}

/** Empty when all fields are zero. */
export function formatIsoDuration({ years, months, days, hours, minutes, seconds }: DurationFields): string {
  const write = (...parts: [value: number, unit: string][]) => parts.map(([value, unit]) => (value > 0 ? `${value}${unit}` : '')).join('');
  const date = write([years, 'Y'], [months, 'M'], [days, 'D']);
  const time = write([hours, 'H'], [minutes, 'M'], [seconds, 'S']);
  return date || time ? `P${date}${time && `T${time}`}` : '';
}
