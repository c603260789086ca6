/*
 * Shows a tree of inspector views next to the chosen view. The choice is not held here but in the
 * tree's mediator, found by `treeId`: a change there triggers a redraw, which reads the selected
 * action and looks up the matching component. That component receives the props in `viewProps`
 * unchanged.
 */
import { type ComponentType, useEffect, useReducer } from 'react';
import { SplitterLayout } from '../../../components/layout/SplitterLayout';
import { DocumentDataView, DocumentTypeDefinitionView } from '../../../components/panes/documentInspectorViews';
import { Tree } from '../../../components/tree/Tree';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import type { TreeViewMediator } from '../../../workbench/tree/TreeViewMediator';

export interface InspectorViewProps<Model> {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  model: Model;
}

/** Commands choose a view by its action. */
export type InspectorView<Model> = [
  id: string,
  label: string,
  icon: string,
  action: string,
  View: ComponentType<InspectorViewProps<Model>>,
];

interface Props<Model> extends InspectorViewProps<Model> {
  treeId: string;
  /** In the ids of the entries. */
  name: string;
  /** Come before those that every document has. */
  views: InspectorView<Model>[];
  /** Where the first view shows what is selected. */
  selectedCount?: number;
}

/**
 * Typed for an unknown model, these views can be appended to those of any inspector.
 */
const documentViews: InspectorView<unknown>[] = [
  ['document-data', 'Editor Document Data', 'fal fa-file-search', 'show-document-data', DocumentDataView],
  ['document-type-definition', 'Editor Document Type', 'fal fa-file-code', 'show-document-type-definition', DocumentTypeDefinitionView],
];

/** A tree of views beside the one that is chosen in it. The tree keeps the choice while the pane is away. */
export function InspectorTree<Model>({ treeId, name, views, selectedCount, ...viewProps }: Props<Model>) {
  const { quarrow } = viewProps;
  // The count itself is never read; raising it merely forces a render, in which the selection is
  // read anew.
  const [, draw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    // `getById` is called without the check in `findSelectedAction`, so the tree's mediator has to
    // be registered by the time this effect runs.
    const subscription = quarrow.views.getById<TreeViewMediator>(treeId).on('EVENT_TREEVIEW_ENTRIES_CHANGED', draw);
    return () => subscription.dispose();
  }, [quarrow, treeId]);
  // The order matters: the first view is preselected, gets the count and is the fallback. The
  // document views keep the list from being empty even if `views` is.
  const allViews = [...views, ...documentViews];
  // Comparing with undefined keeps a zero: a count of 0 gives 'Label (0)', and only a missing
  // count leaves the label bare.
  const entries = allViews.map(
    ([id, label, labelIcon, action], index): TreeEntry => ({
      type: 'file',
      label: index === 0 && selectedCount !== undefined ? `${label} (${selectedCount})` : label,
      labelIcon,
      pathId: `inspector/${name}/${id}`,
      metadata: { action },
      selected: index === 0, // until the user has chosen another
    }),
  );
  const chosen = findSelectedAction(quarrow, treeId);
  // The first view steps in when nothing is selected yet or the action is unknown. `find` takes
  // the first match, so actions have to be unique across both lists.
  const [, , , , View] = allViews.find(([, , , action]) => action === chosen) ?? allViews[0]!;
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
        <View {...viewProps} />
      </SplitterLayout>
    </div>
  );
}

function findSelectedAction({ views }: Halvek, treeId: string): string | null {
  // On the first render the tree may not have been drawn yet, so a missing mediator means no
  // choice.
  if (!views.isRegistered(treeId)) return null;
  // Only the first selected entry counts, and an empty selection gives null.
  const [metadata] = views.getById<TreeViewMediator>(treeId).getSelectedMetadata();
  return metadata ? String(metadata.action) : null;
}
