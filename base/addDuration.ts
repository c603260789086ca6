const form = /^P(?=.)(?:(\d+)Y)?(?:(\d+)M)?(?:(\d+)W)?(?:(\d+)D)?(?:T(?=.)(?:(\d+)H)?(?:(\d+)M)?(?:(\d+(?:\.\d+)?)S)?)?$/;

/** The date after an ISO 8601 duration such as "P1DT2H"; null for another text. */
export function addDuration(duration: string, from: Date): Date | null {
  const match = form.exec(duration.trim());
  if (!match) return null;
  const [years = 0, months = 0, weeks = 0, days = 0, hours = 0, minutes = 0, seconds = 0] = match.slice(1).map((part) => Number(part ?? 0));
  const date = new Date(from);
  date.setFullYear(date.getFullYear() + years, date.getMonth() + months, date.getDate() + weeks * 7 + days);
  return new Date(date.getTime() + (hours * 3600 + minutes * 60 + seconds) * 1000);
}
