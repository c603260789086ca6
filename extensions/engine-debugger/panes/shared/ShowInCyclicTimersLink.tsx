/*
 * Offers a command link to the cyclic timers of one start event, identified by engine URL, process
 * model ID and start event ID.
 */
import type { Halvek } from '../../../../workbench/Halvek';
import { CommandLink } from '../../../engine-core/shared/panes/fields';
import type { EngineDebuggerDocumentModel } from '../../document/EngineDebuggerDocumentModel';

interface Props {
  quarrow: Halvek;
  model: EngineDebuggerDocumentModel;
  startEventId: string;
}

/** The engine's list of cyclic timers, filtered by this start event. */
export function ShowInCyclicTimersLink({ quarrow, model: { engineUrl, processModel }, startEventId }: Props) {
  // The filter needs a process model ID, so nothing is drawn until the model has one.
  if (!processModel?.id) return null;
  return (
    <CommandLink quarrow={quarrow} command="tolvaneBrowser.showCronjobsForStartEvent" args={[engineUrl, processModel.id, startEventId]}>
      Show in Cyclic Timers
    </CommandLink>
  );
}
