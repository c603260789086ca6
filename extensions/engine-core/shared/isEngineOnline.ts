import type { Halvek } from '../../../workbench/Halvek';

/** False also for an address that is none. */
export function isEngineOnline({ engines }: Halvek, engineUrl: string): boolean {
  try {
    return engines.isCurrentlyOnline(engineUrl);
  } catch {
    return false;
  }
}
