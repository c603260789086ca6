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
