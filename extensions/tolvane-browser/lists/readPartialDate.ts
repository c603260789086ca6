const parts = /^\s*(\d{4})(?:\D+(\d{1,2}))?(?:\D+(\d{1,2}))?(?:\D+(\d{1,2}))?(?:\D+(\d{1,2}))?(?:\D+(\d{1,2}))?/;

/** Reads what was typed of "YYYY-MM-DD HH:mm:ss" in local time: "2020-04" is the first moment of that April. Null when it is no date. */
export function readPartialDate(text: string): Date | null {
  const [, ...typed] = parts.exec(text) ?? [];
  if (typed.length === 0) return null;
  const [year, month = 1, day = 1, hour = 0, minute = 0, second = 0] = typed.map((digits) => (digits ? Number(digits) : undefined));
  const date = new Date(year!, month - 1, day, hour, minute, second);
  const isValid = date.getMonth() === month - 1 && date.getDate() === day && hour < 24 && minute < 60 && second < 60;
  return isValid ? date : null;
}
