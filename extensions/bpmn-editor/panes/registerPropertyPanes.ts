import type { Halvek } from '../../../workbench/Halvek';
import { paneTable } from './paneTable';
import { createPropertyPane } from './shared/createPropertyPane';

/** In front of the panes that the group has already. */
export function registerPropertyPanes({ panes }: Halvek): void {
  panes.prependToPaneGroup(
    'right',
    'property',
    paneTable.map((pane) =>
      panes.getPaneViaPaneProvider(`bpmn/panes/${pane[0]}`, `bpmn/pane-providers/${pane[0]}`, { paneProvider: createPropertyPane(pane) }),
    ),
  );
}
