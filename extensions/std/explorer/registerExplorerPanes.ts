/*
 * Registers the built-in panes in three groups: explorer and search on the left, property on the
 * right.
 */
import type { Halvek } from '../../../workbench/Halvek';
import * as searchPane from '../search/searchPane';
import * as didYouKnowPane from './didYouKnowPane';
import * as openEditorsPane from './openEditorsPane';
import * as solutionPane from './solutionPane';

/** Other extensions put their panes into these groups. */
export function registerExplorerPanes({ panes }: Halvek): void {
  // The ids 'activities/explorer' here and 'activities/search' below are also used by the focus
  // commands in workbenchCommands, so they have to change together.
  panes.registerPaneGroup('left', 'explorer', [
    panes.getPaneViaPaneProvider('activities/open-editors', 'std/pane-providers/activities/explorer/OpenEditorsPane', openEditorsPane),
    panes.getPaneViaPaneProvider('activities/explorer', 'std/pane-providers/activities/explorer/SolutionPane', solutionPane),
  ]);
  panes.registerPaneGroup('left', 'search', [
    panes.getPaneViaPaneProvider('activities/search', 'std/pane-providers/activities/search/SearchActivityPane', searchPane),
  ]);
  panes.registerPaneGroup('right', 'property', [
    panes.getPaneViaPaneProvider('DidYouKnowPane', 'std/pane-providers/DidYouKnowPane', didYouKnowPane),
  ]);
}
