import './inspectors.css';
import { useState } from 'react';
import { SplitterLayout } from '../../../components/layout/SplitterLayout';
import { DocumentDataView, DocumentTypeDefinitionView } from '../../../components/panes/documentInspectorViews';
import { Tree } from '../../../components/tree/Tree';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import type { TreeViewMediator } from '../../../workbench/tree/TreeViewMediator';

const treeId = 'default-document-inspector';

const views: Record<string, typeof DocumentDataView> = {
  'show-document-data': DocumentDataView,
  'show-document-type-definition': DocumentTypeDefinitionView,
};

const entries: TreeEntry[] = [
  {
    type: 'file',
    label: 'Editor Document Data',
    labelIcon: 'fal fa-file-search',
    pathId: 'inspector/default/document-data',
    metadata: { action: 'show-document-data' },
    selected: true,
  },
  {
    type: 'file',
    label: 'Editor Document Type',
    labelIcon: 'fal fa-file-code',
    pathId: 'inspector/default/document-type-definition',
    metadata: { action: 'show-document-type-definition' },
  },
];

/** For documents whose type has no inspector of its own. */
export function DefaultDocumentInspector({ quarrow, editorDocument }: { quarrow: Halvek; editorDocument: EditorDocument }) {
  const [action, setAction] = useState(() => findSelectedAction(quarrow) ?? 'show-document-data');
  const View = views[action]!;
  return (
    <div className="pane__content pane__content--no-padding pane__content--flex default_document_inspector-splitter--container">
      <SplitterLayout
        customClassName="default_document_inspector-splitter"
        primaryIndex={1}
        primaryMinSize={185}
        secondaryInitialSize={200}
        secondaryMinSize={40}
      >
        <Tree
          quarrow={quarrow}
          viewMediatorId={treeId}
          entries={entries}
          iconComponent={quarrow.icons.getComponent()}
          onClick={(metadata) => setAction(String(metadata?.action))}
        />
        <View quarrow={quarrow} editorDocument={editorDocument} />
      </SplitterLayout>
    </div>
  );
}

/** The tree keeps its selection while another pane is shown. */
function findSelectedAction({ views: mediators }: Halvek): string | null {
  if (!mediators.isRegistered(treeId)) return null;
  const [metadata] = mediators.getById<TreeViewMediator>(treeId).getSelectedMetadata();
  return metadata ? String(metadata.action) : null;
}
