import { type ReactNode, useEffect, useReducer } from 'react';
import { SplitterLayout } from '../../../components/layout/SplitterLayout';
import { Tree } from '../../../components/tree/Tree';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import type { TreeViewMediator } from '../../../workbench/tree/TreeViewMediator';

interface Props {
  quarrow: Halvek;
  /** Commands choose a view by it. */
  treeId: string;
  /** The view of an entry is the `action` of its metadata. */
  entries: TreeEntry[];
  children(action: string | null): ReactNode;
}

/** A tree of views beside the one that is chosen in it. The tree keeps the choice while the pane is away. */
export function InspectorTree({ quarrow, treeId, entries, children }: Props) {
  const [, draw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const subscription = quarrow.views.getById<TreeViewMediator>(treeId).on('EVENT_TREEVIEW_ENTRIES_CHANGED', draw);
    return () => subscription.dispose();
  }, [quarrow, treeId]);
  return (
    <div className="pane__content pane__content--no-padding pane__content--flex default_document_inspector-splitter--container">
      <SplitterLayout
        customClassName="default_document_inspector-splitter"
        primaryIndex={1}
        primaryMinSize={185}
        secondaryInitialSize={200}
        secondaryMinSize={40}
        onSecondaryPaneSizeChange={() => quarrow.panes.emitPaneSizeChanged()}
      >
        <Tree quarrow={quarrow} viewMediatorId={treeId} label="Views" entries={entries} iconComponent={quarrow.icons.getComponent()} />
        {children(findSelectedAction(quarrow, treeId))}
      </SplitterLayout>
    </div>
  );
}

function findSelectedAction({ views }: Halvek, treeId: string): string | null {
  if (!views.isRegistered(treeId)) return null;
  const [metadata] = views.getById<TreeViewMediator>(treeId).getSelectedMetadata();
  return metadata ? String(metadata.action) : null;
}
