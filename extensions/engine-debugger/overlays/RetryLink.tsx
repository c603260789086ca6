/*
 * Shows a badge unless the `engine.isRetryPending` command answers `true` for the engine, and asks
 * again after global updates.
 */
import { type ComponentProps, useEffect, useReducer } from 'react';
import type { Halvek } from '../../../workbench/Halvek';
import { OverlayBadge } from '../../bpmn-editor/shared/overlays/OverlayBadge';

interface Props extends ComponentProps<typeof OverlayBadge> {
  quarrow: Halvek;
  engineUrl: string;
}

/** Is away while any process instance of the engine is being retried. */
export function RetryLink({ quarrow, engineUrl, ...badge }: Props) {
  // The count is never read; raising it makes React render again, which runs the command anew.
  const [, draw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const subscription = quarrow.events.on('unspecifiedGlobalUpdate', draw);
    return () => subscription.dispose();
  }, [quarrow]);
  return quarrow.commands.executeCommand('engine.isRetryPending', [engineUrl]) === true ? null : <OverlayBadge {...badge} />;
}
