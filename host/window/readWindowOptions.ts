import type { WindowOptions } from '../../contract/windows';

/** What the host has written into the address of the page. */
export function readWindowOptions(): Partial<WindowOptions> {
  return JSON.parse(new URLSearchParams(location.search).get('windowOptions') ?? '{}');
}

/** Reloaded by the user: the address still tells how the window was opened, which may be long ago. */
export function isReload(): boolean {
  const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return navigation?.type === 'reload';
}

/** Milliseconds in which nobody loads a window anew three times for no reason. */
const calmTime = 30_000;

/** To be asked once for each load. The browser forgets the times with the window. */
export function isReloadedAgainAndAgain(): boolean {
  const times: number[] = isReload() ? [...JSON.parse(sessionStorage.getItem('reloads') ?? '[]'), Date.now()].slice(-3) : [];
  sessionStorage.setItem('reloads', JSON.stringify(times));
  return times.length === 3 && times[2]! - times[0]! < calmTime;
}
