/*
 * Lets a parent process operate the windows of the shell through the message channel between the
 * two processes. Messages go into RemoteServices, which has the driver object on offer, and what
 * it sends goes back the same way. Each driver method first waits for its window through
 * getWindow, then sends input events or scripts to the page or, for closing, calls the browser's
 * companion. Key names are translated by readKeys and describeKey, and a click gets its place from
 * a script that runs in the page.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import type { Protocol } from 'devtools-protocol';
import { RemoteServices } from '../../base/RemoteServices';
import type { Driver } from '../../contract/driver';
import type { Target } from '../shell/browser/Target';
import type { ChromiumShell } from '../shell/ChromiumShell';
import type { ChromiumWindow } from '../shell/windows/ChromiumWindow';
import { describeKey, readKeys } from './keys';

/** Milliseconds until a click gives up. */
const clickLimit = 10_000;

/** Milliseconds until a key is taken as arrived: a page in a tab that it closes never answers. */
const keyLimit = 3_000;

/** Gives the process that has forked this one the hands of a user. */
export function serveDriver(shell: ChromiumShell): void {
  const tests = new RemoteServices((text) => process.send?.(text));

  // Waits only for the first window. After that an index without a window fails at once, so a test
  // that expects a second one has to wait for it itself.
  async function getWindow(windowIndex = 0): Promise<ChromiumWindow> {
    while (shell.windows.length === 0) await sleep(10);
    const window = shell.windows[windowIndex];
    if (!window) throw new Error(`There is no window ${windowIndex}, but ${shell.windows.length} of them.`);
    // a page that was killed a moment ago still seems to be there
    while ((await window.isListening()) && !(await window.page.target.evaluate('true').catch(() => false))) await sleep(10);
    return window;
  }

  async function getPage(windowIndex?: number): Promise<Target> {
    return (await getWindow(windowIndex)).page.target;
  }

  async function pressKey(page: Target, key: ReturnType<typeof describeKey>, bits = 0): Promise<void> {
    // A key without text is sent as rawKeyDown, so that it acts as a key but enters no character.
    await sendKey(page, { type: key.text ? 'keyDown' : 'rawKeyDown', ...key, modifiers: bits });
  }

  // The text is taken out, since the press has already typed it.
  async function releaseKey(page: Target, { text, ...key }: ReturnType<typeof describeKey>, bits = 0): Promise<void> {
    await sendKey(page, { type: 'keyUp', ...key, modifiers: bits });
  }

  async function sendKey(page: Target, event: Protocol.Input.DispatchKeyEventRequest): Promise<void> {
    // Running out of time counts as success, but an error that arrives before the limit still
    // reaches the caller.
    await Promise.race([page.send('Input.dispatchKeyEvent', event), sleep(keyLimit)]);
  }

  const driver: Driver = {
    async getTitles() {
      // Called for its waiting only: without it the list could still be empty.
      await getPage();
      return shell.windows.map(({ title }) => title);
    },

    run: async (script, windowIndex) => (await getPage(windowIndex)).evaluate(script),

    async click(selector, windowIndex) {
      const page = await getPage(windowIndex);
      // The function travels as source text and the selector as a JSON string, so quotes in it do
      // no harm. The page looks every 20 ms and answers the centre once two looks in a row agree;
      // the first look therefore never suffices.
      const point = await page.evaluate<{ x: number; y: number }>(`(${findPlace})(${JSON.stringify(selector)}, ${clickLimit})`);
      // The pointer moves there first, so that the page sees it enter the element before the
      // press.
      await page.send('Input.dispatchMouseEvent', { type: 'mouseMoved', ...point });
      for (const type of ['mousePressed', 'mouseReleased'] as const)
        await page.send('Input.dispatchMouseEvent', { type, ...point, button: 'left', clickCount: 1 });
    },

    async press(keys, windowIndex) {
      const page = await getPage(windowIndex);
      const pressed = readKeys(keys);
      for (const { key, bits } of pressed) await pressKey(page, key, bits);
      // Released in the opposite order, as by hand: "ctrl+s" presses Control and S, then lifts S
      // and Control. The reversal changes the array itself, which is not used afterwards.
      for (const { key, bits } of pressed.reverse()) await releaseKey(page, key, bits);
    },

    async type(text, windowIndex) {
      const page = await getPage(windowIndex);
      for (const character of text) {
        // A line break is typed as the Enter key, whose text is a carriage return.
        const key = describeKey(character === '\n' ? 'Enter' : character);
        await pressKey(page, key);
        await releaseKey(page, key);
      }
    },

    async drop(paths, windowIndex) {
      const page = await getPage(windowIndex);
      // Drops in the middle of the page: one of 1000 by 600 gives 500 and 300.
      const point = await page.evaluate<{ x: number; y: number }>('({ x: innerWidth / 2, y: innerHeight / 2 })');
      const data = { items: [], files: paths, dragOperationsMask: 1 };
      // The three events come in the order of a real drag, at the same point and with the same
      // files.
      for (const type of ['dragEnter', 'dragOver', 'drop'] as const) await page.send('Input.dispatchDragEvent', { type, ...point, data });
    },

    async screenshot(windowIndex) {
      const { data } = await (await getPage(windowIndex)).send('Page.captureScreenshot', { format: 'png' });
      return data;
    },

    async closeWindow(windowIndex) {
      const window = await getWindow(windowIndex);
      const closed = new Promise<void>((resolve) => window.once('closed', resolve)); // the last one can take the browser along, with its answer
      // Whichever comes first will do, the event of the window or the answer to the call. The
      // listener is set before the call, so a quick close is not missed.
      await Promise.race([closed, window.browser.companion.call('windows.remove', window.id)]);
    },
  };

  // Offered before messages are listened for, so that the first call already finds the driver.
  tests.offer('driver', driver);
  process.on('message', (text: string) => void tests.receive(text));
  process.on('disconnect', () => process.exit()); // the tests have ended
}

/** Runs in the page: waits until an element stands still and a click would reach it. */
const findPlace = `async (selector, limit) => {
  const end = Date.now() + limit;
  for (let last = ''; ; ) {
    const element = document.querySelector(selector);
    element?.scrollIntoViewIfNeeded();
    const { x, y, width, height } = element?.getBoundingClientRect() ?? {};
    const point = { x: x + width / 2, y: y + height / 2 };
    const place = JSON.stringify(point);
    const hit = element && width > 0 && height > 0 && document.elementFromPoint(point.x, point.y);
    if (hit && place === last && (element.contains(hit) || hit.contains(element))) return point;
    last = place;
    if (Date.now() > end) {
      const why = element ? 'is covered, invisible or moving' : 'is not there';
      throw new Error("The element '" + selector + "' " + why + '.');
    }
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
}`;
