/*
 * Checks when a token is fetched, kept, renewed or given up, with fake timers that start at 0.
 * Getters hand out tokens that carry their own end, and the accessor plans its renewals by it.
 * Most tests use the accessor directly; the last goes through a client that is given a getter with
 * each call. Counting the getter's calls shows each renewal, and counting the timers shows that
 * nothing is left running.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { BaseClient } from '../../engine-client/http/BaseClient';
import { IdentityAccessor } from '../../engine-client/identity/IdentityAccessor';

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  vi.spyOn(console, 'log').mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const minute = 60_000;

/** A token that ends at the given time. */
function createToken(time: number): string {
  // Times here are milliseconds, the exp claim is in seconds.
  return `e30.${btoa(JSON.stringify({ exp: time / 1000 }))}.x`;
}

function createGetter(lifetime: number) {
  return vi.fn(async () => ({ userId: 'ann', token: createToken(Date.now() + lifetime) }));
}

// The last column is the wait before the renewal. Tokens of 60 and 10 minutes are renewed 5
// minutes before their end, one of 4 minutes after half its life. For 40 days the wait is capped
// at 2147483647 ms, the longest that setTimeout can take; a longer one would fire almost at once.
test.each([
  ['an hour', 60 * minute, 55 * minute],
  ['10 minutes', 10 * minute, 5 * minute],
  ['4 minutes', 4 * minute, 2 * minute],
  ['40 days', 40 * 24 * 60 * minute, 2147483647],
])('a token that lives for %s is renewed in time', async (_, lifetime, delay) => {
  const getter = createGetter(lifetime);
  const accessor = IdentityAccessor.wrap(getter);
  await vi.advanceTimersByTimeAsync(delay - 1);
  expect(getter).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(getter).toHaveBeenCalledTimes(2);
  accessor.dispose();
  expect(vi.getTimerCount()).toBe(0);
});

test('callers wait for the first identity while the network is down, but not for ever', async () => {
  const getter = createGetter(60 * minute);
  getter.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  const back = IdentityAccessor.wrap(getter).getIdentity();
  await vi.advanceTimersByTimeAsync(5000);
  await expect(back).resolves.toMatchObject({ userId: 'ann' });

  const lost = IdentityAccessor.wrap(async () => {
    throw new TypeError('Failed to fetch');
  }).getIdentity();
  // The expectation is attached before the clock moves, or the rejection would come while nobody
  // handles it.
  const failure = expect(lost).rejects.toThrow('the network failed');
  await vi.advanceTimersByTimeAsync(minute);
  await failure;
});

test('a renewal that the network fails keeps the old token and is tried again; another failure ends it', async () => {
  const getter = createGetter(60 * minute);
  const accessor = IdentityAccessor.wrap(getter);
  const { token } = await accessor.getIdentity();
  // A plain Error counts as a network failure here because of its message, so the old token stays
  // in use at 55 minutes and has been replaced by 60.
  getter.mockRejectedValueOnce(new Error('connect ECONNREFUSED'));
  await vi.advanceTimersByTimeAsync(55 * minute);
  expect((await accessor.getIdentity()).token).toBe(token);
  await vi.advanceTimersByTimeAsync(5 * minute);
  expect((await accessor.getIdentity()).token).not.toBe(token);

  // This message points to no network failure, so renewing stops for good and leaves no timer.
  getter.mockRejectedValueOnce(new Error('Signed out'));
  await accessor.forceImmediateIdentityRefresh();
  expect(accessor.canIdentityBeRefreshed()).toBe(false);
  expect(vi.getTimerCount()).toBe(0);
});

test('calls with the same function share a token and leave no timer behind', async () => {
  const getter = createGetter(60 * minute);
  const tokens: string[] = [];
  class Client extends BaseClient {
    ask = () => this.send('GET', 'getApplicationInfo', { identity: getter });
  }
  const fetch = async (_: unknown, { headers }: any) => {
    tokens.push(headers.Authorization);
    return Response.json({});
  };
  const client = new Client('http://engine', undefined, { fetch: fetch as typeof globalThis.fetch });
  await Promise.all([client.ask(), client.ask()]);
  await client.ask();
  expect(getter).toHaveBeenCalledTimes(1);
  expect(vi.getTimerCount()).toBe(0);
  // Moves the clock without running timers. At 56 minutes the shared token has 4 left, so the next
  // call itself must fetch a new one.
  vi.setSystemTime(56 * minute);
  await client.ask();
  expect(getter).toHaveBeenCalledTimes(2);
  expect(tokens[3]).not.toBe(tokens[0]);
});
