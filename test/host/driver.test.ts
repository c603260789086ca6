/*
 * Checks the driver that other host tests rely on, against a page that records key events and has
 * a button that copies the text field. Typing, key chords and clicks have to arrive as they would
 * from a keyboard and a mouse.
 */
import { expect, test } from 'vitest';
import { startHost } from '../driver/startHost';
import { application } from './buildHost';

test('the driver types, presses and clicks like a user', async () => {
  const { driver, waitFor } = startHost(application);
  await driver.run(`
    globalThis.text = document.querySelector('textarea');
    globalThis.keys = [];
    addEventListener('keydown', (event) => keys.push([event.key, event.code, event.ctrlKey, event.shiftKey]));
    document.body.insertAdjacentHTML('beforeend', '<button id="late" onclick="this.textContent = text.value">Copy</button>');
  `);
  await driver.click('textarea');
  await driver.type('Grüße, 1\n');
  await driver.press('shift+b');
  // Selecting everything and deleting it clears the earlier text, so the button can copy exactly
  // 'new'.
  await driver.press('ctrl+a');
  await driver.press('Delete');
  await driver.type('new');
  await driver.press('ctrl+shift+s');
  await driver.click('#late');
  await waitFor(`document.querySelector('#late').textContent === 'new'`);
  expect(await driver.run('keys.at(-1)')).toEqual(['S', 'KeyS', true, true]);
  expect((await driver.screenshot()).slice(0, 6)).toBe('iVBORw');
  // An error thrown in the page rejects the promise in the test and keeps its message.
  await expect(driver.run(`missing`)).rejects.toThrow('missing is not defined');
});
