/*
 * Checks, without a page, that timer texts survive being read into fields and written back, for
 * cron intervals and for ISO 8601 durations. A text that can't be read ends as default fields or
 * as an empty text, not as an error.
 */
import { expect, test } from 'vitest';
import {
  describeCronFields,
  formatCronFields,
  parseCronFields,
  toggleListEntry,
} from '../../extensions/bpmn-editor/panes/timers/cronFields';
import { formatIsoDuration, parseIsoDuration } from '../../extensions/bpmn-editor/panes/timers/isoDuration';

// Five fields come without seconds, so a 0 is put in front: "0 0 * * 1" becomes "0 0 0 * * 1".
test.each([
  ['', '0 * * * * *', 'jede Minute, jede Stunde'],
  ['0 0 * * 1', '0 0 0 * * 1', 'bei Minute 0, um 0 Uhr, an Mo'],
  ['0 */15 * * * *', '0 */15 * * * *', 'alle 15 Minuten, jede Stunde'],
  [
    ' 30 5,10 9,17 1 3,12 1-5 ',
    '30 5,10 9,17 1 3,12 1-5',
    'bei Sekunde 30, bei Minuten 5,10, um 9,17 Uhr, am 1. des Monats, im Mär, Dez, an 1-5',
  ],
  // biome-ignore lint/suspicious/noTemplateCurlyInString: the engine's expressions look like that
  ['${token.current.interval}', '0 * * * * *', 'jede Minute, jede Stunde'],
])('the interval "%s"', (text, fields, meaning) => {
  expect(formatCronFields(parseCronFields(text))).toBe(fields);
  expect(describeCronFields(parseCronFields(text))).toBe(meaning);
});

test('days are listed in their order, and none means every day', () => {
  let field = '*';
  const fields = ['5', '1', '1-3', '5', '1', '1-3'].map((day) => {
    field = toggleListEntry(field, day);
    return field;
  });
  // A day that is already listed is taken out: the second 5 turns 1,1-3,5 into 1,1-3.
  expect(fields).toEqual(['5', '1,5', '1,1-3,5', '1,1-3', '1-3', '*']);
});

// Units are not converted, so PT90S stays, while a zero part is dropped. M means months before the
// T and minutes after it.
test.each([
  ['P1Y2M3DT4H5M6S', 'P1Y2M3DT4H5M6S'],
  ['PT90S', 'PT90S'],
  ['P1DT0H', 'P1D'],
  ['P1M', 'P1M'],
  ['PT1M', 'PT1M'],
  ['PT', ''],
  ['P1W', ''],
  ['PT0.5S', ''],
  ['pt5s', ''],
])('the duration "%s"', (text, expected) => expect(formatIsoDuration(parseIsoDuration(text))).toBe(expected));
