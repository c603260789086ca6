/*
 * Creates the viewer's view commands with a condition that holds while contributor mode is on and
 * a viewer document has the focus.
 */
import { createViewCommands } from '../shared/createViewCommands';
import { viewerKind } from '../viewerKind';

export const viewCommands = createViewCommands(
  viewerKind,
  ({ editors, settings }) =>
    settings.get('workbench.contributorMode') === true && editors.getFocusedEditorDocument()?.documentType === viewerKind.documentType,
);
