/*
 * Connects a bare page to the host and puts everything a test needs on the global object, where
 * code run by the driver finds it.
 */
import type { WindowOptions } from '../../../contract/windows';
import { callHostNow, connectHost } from '../../../host/window/shell/connectHost';

const options: WindowOptions = JSON.parse(new URLSearchParams(location.search).get('windowOptions') ?? '{}');
/**
 * Fetched once while the page loads, so it shows what the host had at that moment.
 */
const slots = callHostNow<Record<string, string>>('slots', 'getAll');

/** What the host has told the page, as "service.method" with its arguments. */
const received: [call: string, ...args: unknown[]][] = [];
/**
 * Any method name yields a function that notes the call and returns the prepared answer, or
 * undefined if there is none.
 */
const record = (service: string, answers: Record<string, () => unknown> = {}) =>
  new Proxy(answers, {
    get:
      (_, method: string) =>
      (...args: unknown[]) => {
        received.push([`${service}.${method}`, ...args]);
        return answers[method]?.();
      },
  });

const page = {
  answer: true as boolean | Promise<boolean>,
  received,
  options,
  slots,
  callHostNow,
  host: connectHost({
    window: record('window', { mayClose: (): unknown => page.answer }),
    slotCopy: record('slotCopy'),
    sharedState: record('sharedState'),
    fileWatches: record('fileWatches'),
    popupEvents: record('popupEvents'),
    updates: record('updates'),
  }),
};
// The globals are copies: assigning the global answer changes nothing, whereas page.answer is read
// anew by each mayClose.
Object.assign(globalThis, page, { page });
document.title = options.args?._.join() || options.instanceKey;
