import { definitionPanes } from './definitionPanes';
import { eventPanes } from './eventPanes';
import { flowPanes } from './flowPanes';
import type { PaneForm } from './PaneForm';
import type { PaneName } from './paneTable';
import { selectionPanes } from './selectionPanes';
import { taskPanes } from './taskPanes';
import { textPanes } from './textPanes';

export const paneForms: Record<PaneName, PaneForm> = {
  ...definitionPanes,
  ...selectionPanes,
  ...taskPanes,
  ...eventPanes,
  ...flowPanes,
  ...textPanes,
};
