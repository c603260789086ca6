import type { Halvek } from '../../../workbench/Halvek';
import { type PaneName, paneTable } from './paneTable';
import { createDebuggerPane } from './shared/createDebuggerPane';

/** In front of the panes that the group has already. */
export function registerDebuggerPanes({ panes }: Halvek): void {
  panes.prependToPaneGroup(
    'right',
    'property',
    (Object.keys(paneTable) as PaneName[]).map((name) =>
      panes.getPaneViaPaneProvider(`EngineDebugger/panes/${name}`, `EngineDebugger/pane-providers/${name}`, {
        paneProvider: createDebuggerPane(name),
      }),
    ),
  );
}
