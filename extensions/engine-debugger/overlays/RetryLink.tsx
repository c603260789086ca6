import { type ComponentProps, useEffect, useReducer } from 'react';
import type { Halvek } from '../../../workbench/Halvek';
import { OverlayBadge } from '../../bpmn-editor/shared/overlays/OverlayBadge';

/** Is away while any process instance is being retried. */
export function RetryLink({ quarrow, ...badge }: ComponentProps<typeof OverlayBadge> & { quarrow: Halvek }) {
  const [, draw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const subscription = quarrow.events.on('unspecifiedGlobalUpdate', draw);
    return () => subscription.dispose();
  }, [quarrow]);
  return quarrow.commands.executeCommand('engine.isRetryPending') === true ? null : <OverlayBadge {...badge} />;
}
