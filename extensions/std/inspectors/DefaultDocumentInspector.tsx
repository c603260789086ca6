import './inspectors.css';
import { DocumentDataView, DocumentTypeDefinitionView } from '../../../components/panes/documentInspectorViews';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import { InspectorTree } from '../shared/InspectorTree';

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
  return (
    <InspectorTree quarrow={quarrow} treeId={treeId} entries={entries}>
      {(action) => {
        const View = views[action ?? 'show-document-data']!;
        return <View quarrow={quarrow} editorDocument={editorDocument} />;
      }}
    </InspectorTree>
  );
}
