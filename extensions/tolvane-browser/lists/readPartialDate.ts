/** Reads what was typed of "YYYY-MM-DD HH:mm:ss" in local time: "2020-04" is the first moment of that April. Null when it is no date. */
export function readPartialDate(text: string): Date | null {
  const [year = '', month = '1', day = '1', hour = '0', minute = '0', second = '0'] = text.match(/\d+/g) ?? [];
  const others = [month, day, hour, minute, second];
  if (year.length !== 4 || others.some(({ length }) => length > 2)) return null;
  const date = new Date(+year, +month - 1, +day, +hour, +minute, +second);
  const isValid = date.getMonth() === +month - 1 && date.getDate() === +day && +hour < 24 && +minute < 60 && +second < 60;
  return isValid ? date : null;
}

/** Whether a text is no date, and can't become one with the next digits. */
export const isNoDate = (text: string): boolean =>
  text.trim() !== '' && !/^\s*\d{1,3}$/.test(text) && !readPartialDate(text) && !readPartialDate(`${text}1`);
