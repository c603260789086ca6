/*
 * Shows the files of the open solution as a tree, or a button for opening a folder while there is
 * none. Title and content both read the solution from the file explorer's view data. Clicks on
 * files become commands with the file's URI, while marking a file and drag and drop are left to
 * two hooks.
 */
import { ScrollPositionManager } from '../../../components/layout/ScrollPositionManager';
import { Tree } from '../../../components/tree/Tree';
import type { Halvek } from '../../../workbench/Halvek';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import type { TreeEntry, TreeEntryMetadata } from '../../../workbench/tree/TreeEntry';
import { getSelectedUris, solutionTreeId } from '../solution/solutionTree';
import { createExplorerPane } from './createExplorerPane';
import { PaneHeaderIconButton } from './PaneHeaderIconButton';
import { useMarkedFile } from './useMarkedFile';
import { useSolutionDragAndDrop } from './useSolutionDragAndDrop';

export const paneProvider = createExplorerPane({
  classNames: 'app-layout__solution-pane',
  getTitle: ({ fileExplorerView }: Halvek) => fileExplorerView.getViewData().solution?.label ?? 'Explorer',
  HeaderOptions,
  PaneContent,
});

const headerButtons: [icon: string, command: string, tooltip: string][] = [
  ['mdi mdi-card-plus-outline', 'std.solution.newFile', 'New file...'],
  ['mdi mdi-folder-plus', 'std.solution.addDirectory', 'New directory...'],
  ['mdi mdi-refresh', 'std.solution.refresh', 'Refresh Solution'],
];

function HeaderOptions({ quarrow }: PaneProps) {
  return headerButtons.map(([icon, command, tooltip]) => (
    <PaneHeaderIconButton key={command} quarrow={quarrow} icon={icon} command={command} tooltip={tooltip} />
  ));
}

function PaneContent({ quarrow }: PaneProps) {
  const { solution } = quarrow.fileExplorerView.getViewData();
  // SolutionTree is a component of its own, so its hooks run only while there is a solution;
  // PaneContent itself calls none.
  if (solution) return <SolutionTree quarrow={quarrow} entries={solution.entries ?? []} />;
  return (
    <div className="pane__content text-center py-4">
      <p>Open a folder as a solution:</p>
      <button
        type="button"
        className="btn btn-secondary"
        onClick={(event) => quarrow.commands.getClickHandler()('std.editor.openFolderAsSolution')(event)}
      >
        Open Folder
      </button>
    </div>
  );
}

function SolutionTree({ quarrow, entries }: { quarrow: Halvek; entries: TreeEntry[] }) {
  useMarkedFile(quarrow);
  const dropTarget = useSolutionDragAndDrop(quarrow);
  const [onlyEntry, ...others] = entries;
  // A lone project is replaced by its own entries, so its files start at the top level: one
  // project with a.bpmn and b.bpmn shows just these two. With two projects, or a single entry of
  // another type, the entries stay as they are.
  const shown = onlyEntry?.type === 'project' && others.length === 0 ? (onlyEntry.entries ?? []) : entries;
  const runForFile = (command: string) => (metadata?: TreeEntryMetadata) => {
    const isOneOfSeveral = getSelectedUris(quarrow).length > 1; // chosen for a command, not for reading
    // With two files selected, a click opens nothing; with one or none, the file opens. Entries
    // without openUriOnClick do nothing in either case.
    if (metadata?.openUriOnClick && !isOneOfSeveral) quarrow.commands.executeCommand(command, [metadata.uri]);
  };
  return (
    <ScrollPositionManager scrollKey="solutions-scroll" precise>
      {({ connectScrollTarget }) => (
        <div
          ref={connectScrollTarget}
          className="pane__content pane__content--treeview pane__content--scroll-vertically solution-tree"
          {...dropTarget}
        >
          <Tree
            quarrow={quarrow}
            viewMediatorId={solutionTreeId}
            label="Files"
            entries={shown}
            iconComponent={quarrow.icons.getComponent()}
            onClick={runForFile('std.editor.focusOrOpenDocument')}
            onDoubleClick={runForFile('std.editor.persistTemporaryTabIfExists')}
          />
        </div>
      )}
    </ScrollPositionManager>
  );
}
