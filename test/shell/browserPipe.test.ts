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

  answers.write(`{"id":${getId(first)},"result":"`);
  const part = Buffer.alloc(2 ** 24, 'x');
  for (let size = 0; size < 2 ** 29; size += part.length) if (!answers.write(part)) await once(answers, 'drain');
  answers.write(`"}\0{"id":${getId(second)},"result":"short"}\0`);
  await expect(long).rejects.toThrow('The answer is longer than 100 MB.');
  expect(await short).toBe('short');
});
