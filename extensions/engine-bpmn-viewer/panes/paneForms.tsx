/*
 * Joins the groups of panes into one table by name and prepares the context their forms draw from.
 */
import type { PanePlace } from '../../engine-core/shared/panes/registerPaneTable';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { definitionPanes } from './definitionPanes';
import { eventPanes } from './eventPanes';
import { flowPanes } from './flowPanes';
import type { PaneContext, PaneForm } from './PaneForm';
import type { PaneName } from './paneTable';
import { selectionPanes } from './selectionPanes';
import { taskPanes } from './taskPanes';
import { textPanes } from './textPanes';

/**
 * The Record type demands a form for every pane name. If two groups used the same name, the later
 * spread would win.
 */
export const paneForms: Record<PaneName, PaneForm> = {
  ...definitionPanes,
  ...selectionPanes,
  ...taskPanes,
  ...eventPanes,
  ...flowPanes,
  ...textPanes,
};

/**
 * Null until a definition is loaded, which lets the forms rely on its presence.
 */
export const readContext = (place: PanePlace, model: RemoteBpmnViewerDocumentModel): PaneContext | null =>
  model.processDefinition && { ...place, model, definition: model.processDefinition };
