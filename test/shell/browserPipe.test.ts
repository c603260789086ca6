/*
 * Feeds BrowserPipe with messages too long to be read as one string and checks that a short one
 * behind them still arrives. Messages are JSON texts that end with a zero character, and answers
 * are matched by id.
 */
import { once } from 'node:events';
import { PassThrough } from 'node:stream';
import { expect, test } from 'vitest';
import { BrowserPipe } from '../../host/shell/browser/BrowserPipe';

test('a message that no text can hold, as pages can cause it, stops none behind it', async () => {
  const commands = new PassThrough({ encoding: 'utf8' });
  const answers = new PassThrough();
  const { browser } = new BrowserPipe(commands, answers);
  const long = browser.send('Browser.getVersion');
  const short = browser.send('Browser.getVersion');
  const [first, second] = (commands.read() as string).split('\0');
  const getId = (command = '') => JSON.parse(command).id;

  // Sent in parts of 16 MiB, waiting for "drain" so that they do not pile up in memory.
  const part = Buffer.alloc(2 ** 24, 'x');
  const writeLong = async (start: string, length: number, end: string) => {
    answers.write(start);
    for (let size = 0; size < length; size += part.length) if (!answers.write(part)) await once(answers, 'drain');
    answers.write(`${end}\0`);
  };
  // 2 ** 29 characters are slightly more than a string in V8 can hold.
  await writeLong(`{"id":${getId(first)},"result":"`, 2 ** 29, '"}');
  // This one is an event without an id, so no call can be rejected for it.
  await writeLong('{"method":"Fetch.requestPaused","params":{"requestId":"form","request":{"postData":"', 2 ** 27, '"}}}');
  answers.write(`{"id":${getId(second)},"result":"short"}\0`);
  await expect(long).rejects.toThrow('The answer is longer than 100 MB.');
  expect(await short).toBe('short');
  expect(commands.read()).toContain('"method":"Fetch.continueRequest","params":{"requestId":"form"}'); // it would never arrive
});
