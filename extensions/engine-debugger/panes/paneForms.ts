import { dataObjects } from './dataObjects';
import { eventsAndGateways } from './eventsAndGateways';
import { flowNodeInstance } from './flowNodeInstance';
import type { PaneName } from './paneTable';
import { processInstance } from './processInstance';
import { relatedInstances } from './relatedInstances';
import { selection } from './selection';
import type { PaneForm } from './shared/PaneForm';
import { tasks } from './tasks';

/** The content of every pane of the table. */
export const paneForms: Record<PaneName, PaneForm> = {
  ...selection,
  ...dataObjects,
  ...processInstance,
  ...flowNodeInstance,
  ...relatedInstances,
  ...tasks,
  ...eventsAndGateways,
};
