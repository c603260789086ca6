/*
 * Joins the groups of pane forms into one record typed by the names of the pane table, so a row
 * without a form fails to compile, and builds the context the forms draw from.
 */
import type { PanePlace } from '../../engine-core/shared/panes/registerPaneTable';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { dataObjects } from './dataObjects';
import { eventsAndGateways } from './eventsAndGateways';
import { flowNodeInstance } from './flowNodeInstance';
import type { PaneName } from './paneTable';
import { processInstance } from './processInstance';
import { relatedInstances } from './relatedInstances';
import { selection } from './selection';
import type { PaneContext, PaneForm } from './shared/PaneForm';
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

/**
 * Without a process instance there is no context. The model and process instance follow the
 * spread, so they win over equal names in place.
 */
export const readContext = (place: PanePlace, model: EngineDebuggerDocumentModel): PaneContext | null =>
  model.processInstance && { ...place, model, processInstance: model.processInstance };
