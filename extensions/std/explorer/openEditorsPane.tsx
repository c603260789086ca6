/*
 * Shows the open documents as a tree, with one section for each editor when there are several, and
 * lets them be focused, kept, closed or moved. The entries are built anew on each render from the
 * editors service, and each document's entry carries in its metadata the URI and tab place that
 * the click and drag handlers read back. Beside this, an effect works on the DOM directly: it
 * fixes the pane's height while the pointer is over the neighbouring panes.
 */
import { useEffect } from 'react';
import { ScrollPositionManager } from '../../../components/layout/ScrollPositionManager';
import { Tree } from '../../../components/tree/Tree';
import type { EditorDocument, EditorNode } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import type { TreeEntry, TreeEntryMetadata } from '../../../workbench/tree/TreeEntry';
import { createExplorerPane } from './createExplorerPane';
import { PaneHeaderIconButton } from './PaneHeaderIconButton';

/** The place of a document among the tabs. */
interface TabPlace {
  editorId: string;
  /**
   * Counted from 0 within that editor's tabs, not within the whole list.
   */
  index: number;
}

/**
 * Used both as the provider's class and as the selector by which holdHeight finds the pane, so the
 * two cannot drift apart.
 */
const className = 'app-layout__open-editors-pane';

export const paneProvider = createExplorerPane({
  classNames: className,
  getTitle: ({ editors }: Halvek) => `Open Editors (${editors.getOpenEditorDocuments().length})`,
  HeaderOptions,
  PaneContent,
});

/**
 * A click on a file opens one more editor in this list. It does not grow while the pointer is on the panes beside it, so that the next
 * click hits what the user sees.
 */
function holdHeight(): () => void {
  // Both elements must exist already, which is why this runs as an effect of PaneContent, after
  // its markup is in the page.
  const pane = document.querySelector<HTMLElement>(`.${className}`)!;
  const list = pane.querySelector<HTMLElement>('.pane__content')!;
  const hold = () => {
    pane.style.height = `${pane.offsetHeight}px`;
    // it would scroll to the new editor, and back as soon as the pointer comes for that one
    if (list.scrollHeight <= list.clientHeight) list.style.overflow = 'clip';
  };
  const release = () => {
    // An empty string removes the inline value, so the style sheet decides again.
    pane.style.height = '';
    list.style.overflow = '';
  };
  const leave = () => {
    // Comes first, so that the row is scrolled to in the list's final height.
    release();
    const row = list.querySelector('.treeview__entry--selected'); // it may have been opened since
    row?.scrollIntoView({ block: 'nearest', container: 'nearest' } as ScrollIntoViewOptions);
  };
  const area = pane.parentElement!;
  // Passed as the listener options, the controller supplies their signal, so one abort removes all
  // four listeners.
  const subscription = new AbortController();
  // Entering the area straight onto this pane fires hold, then release, since pointerenter goes
  // from the outer element inwards. Leaving from this pane fires hold on the pane, then leave on
  // the area, since pointerleave goes outwards. Both ways end with the height released.
  area.addEventListener('pointerenter', hold, subscription);
  area.addEventListener('pointerleave', leave, subscription);
  pane.addEventListener('pointerenter', release, subscription);
  pane.addEventListener('pointerleave', hold, subscription);
  return () => {
    subscription.abort();
    // Otherwise a held height would stay on the pane after its content is gone, for instance when
    // it is collapsed.
    release();
  };
}

function HeaderOptions({ quarrow }: PaneProps) {
  if (quarrow.editors.getOpenEditors().length === 0) return null;
  return (
    <PaneHeaderIconButton
      quarrow={quarrow}
      icon="mdi mdi-close-box-multiple"
      command="std.editor.closeAllEditorDocuments"
      tooltip="Close all editors"
    />
  );
}

function PaneContent({ quarrow }: PaneProps) {
  const { commands, editors } = quarrow;
  useEffect(holdHeight, []);
  const runForDocument = (command: string) => (metadata?: TreeEntryMetadata) => {
    // Section headings have no metadata, so a click on one does nothing here.
    if (metadata?.openUriOnClick) commands.executeCommand(command, [metadata.uri]);
  };
  const move = (dragged: TreeEntry, target: TreeEntry) => {
    // Reads the places that createEntry stored as dndData. Only document entries have them, so
    // neither side may be a section heading.
    const [from, to] = [dragged, target].map(({ metadata }) => metadata!.dndData as TabPlace) as [TabPlace, TabPlace];
    editors.moveAndActivateEditorDocumentByEditorIdAndIndex(from.editorId, from.index, to.editorId, to.index);
  };
  return (
    <ScrollPositionManager scrollKey="open-editors-scroll">
      {({ connectScrollTarget }) => (
        <div
          ref={connectScrollTarget}
          className="pane__content pane__content--treeview pane__content--scroll-vertically treeview--open-editors-container"
        >
          <Tree
            quarrow={quarrow}
            viewMediatorId="std/file-explorer/open-editors"
            label="Open Editors"
            className="treeview--open-editors"
            entries={listEntries(quarrow)}
            iconComponent={quarrow.icons.getComponent()}
            onClick={runForDocument('std.editor.focusOrOpenDocument')}
            onDoubleClick={runForDocument('std.editor.persistTemporaryTabIfExists')}
            onActionIconClick={({ metadata }) =>
              commands.executeCommand('std.editor.closeEditorDocument', [editors.getEditorDocumentByUri(String(metadata!.uri))])
            }
            onDragAndDropItem={move}
          />
        </div>
      )}
    </ScrollPositionManager>
  );
}

/** Several editors beside each other are told apart by headings. */
function listEntries({ editors }: Halvek): TreeEntry[] {
  // With no focused document this is undefined, and no entry is selected.
  const focusedUri = editors.getFocusedEditorDocument()?.uri;
  const groups = editors
    .getOpenEditors()
    .map(({ editorId, editorDocuments }: EditorNode) =>
      editorDocuments.map((editorDocument, index) => createEntry(editorDocument, { editorId, index }, focusedUri)),
    );
  // One editor gives a flat list and none an empty one; two give the sections 'Group 1' and 'Group
  // 2'.
  if (groups.length < 2) return groups.flat();
  return groups.map((entries, index) => ({ type: 'section', subtype: 'list', label: `Group ${index + 1}`, expanded: true, entries }));
}

function createEntry(
  { uri, label, icon, hasUnsavedChanges, isTemporary }: EditorDocument,
  dndData: TabPlace,
  focusedUri?: string,
): TreeEntry {
  return {
    type: 'file',
    label,
    labelIcon: icon || 'std/tree/file',
    labelTooltip: uri,
    selected: uri === focusedUri,
    ...(hasUnsavedChanges && {
      actionIcon: 'mdi mdi-circle treeview__icon--mdi-action-circle',
      actionTooltip: 'Has unsaved changes',
    }),
    actionIconOnHover: 'mdi mdi-window-close treeview__icon--mdi-action-close',
    menuId: 'std/editor/editor-tab',
    metadata: { openUriOnClick: true, uri, dndData, isTemporary },
  };
}
