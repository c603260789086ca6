const units: [name: string, milliseconds: number][] = [
  ['d', 86_400_000],
  ['h', 3_600_000],
  ['m', 60_000],
  ['s', 1000],
];

/** Such as "1h 30m"; empty for no duration and for a negative one. */
export function formatDuration(milliseconds?: number): string {
  if (milliseconds === undefined || milliseconds < 0) return '';
  let hundredths = Math.round(milliseconds * 100); // as whole numbers the parts have no rounding errors
  if (hundredths === 0) return '0ms';
  const parts = units.map(([name, length]) => {
    const count = Math.floor(hundredths / (length * 100));
    hundredths -= count * length * 100;
    return count > 0 ? `${count}${name}` : '';
  });
  if (hundredths > 0) parts.push(`${hundredths / 100}ms`);
  return parts.filter(Boolean).join(' ');
}
