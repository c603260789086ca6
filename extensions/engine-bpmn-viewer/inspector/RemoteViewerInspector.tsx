import type { ComponentType } from 'react';
import { DocumentDataView, DocumentTypeDefinitionView } from '../../../components/panes/documentInspectorViews';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import { InspectorTree } from '../../std/shared/InspectorTree';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { INSPECTOR_FRAGMENT_TYPE } from '../documentTypes';
import { DiagramSettingsForm } from '../shared/DiagramSettingsForm';
import { InspectedText } from '../shared/InspectedText';
import { viewerKind } from '../viewerKind';
import { readInspectedText } from './readInspectedText';

interface ViewProps {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  model: RemoteBpmnViewerDocumentModel;
}

const views: Record<string, ComponentType<ViewProps>> = {
  'show-selection': SelectionView,
  'show-xml-data': XmlView,
  'show-settings': ({ quarrow }) => <DiagramSettingsForm quarrow={quarrow} kind={viewerKind} />,
  'show-document-data': DocumentDataView,
  'show-document-type-definition': DocumentTypeDefinitionView,
};

/** Looks behind the diagram that the focused viewer shows. */
export function RemoteViewerInspector({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  if (!editorDocument || !editorDocumentModel) return null;
  const model = editorDocumentModel as unknown as RemoteBpmnViewerDocumentModel;
  return (
    <InspectorTree quarrow={quarrow} treeId={viewerKind.inspectorTreeId} entries={buildEntries(model.selectedElements.length)}>
      {(action) => {
        const View = views[action ?? 'show-selection'] ?? SelectionView;
        return <View quarrow={quarrow} editorDocument={editorDocument} model={model} />;
      }}
    </InspectorTree>
  );
}

const buildEntries = (selectedCount: number): TreeEntry[] =>
  (
    [
      [`Selection (${selectedCount})`, 'fal fa-object-group', 'selection', 'show-selection'],
      ['XML', 'fal fa-code', 'xml', 'show-xml-data'],
      ['BPMN Viewer Settings', 'fal fa-wrench', 'settings', 'show-settings'],
      ['Editor Document Data', 'fal fa-file-search', 'document-data', 'show-document-data'],
      ['Editor Document Type', 'fal fa-file-code', 'document-type-definition', 'show-document-type-definition'],
    ] as const
  ).map(([label, labelIcon, id, action], index) => ({
    type: 'file',
    label,
    labelIcon,
    pathId: `inspector/bpmn-viewer/${id}`,
    metadata: { action },
    selected: index === 0, // until the user has chosen another
  }));

function SelectionView(props: ViewProps) {
  const { selectedElements } = props.model;
  const [selected] = selectedElements;
  if (!selected) return <p className="document_inspector--empty">Select an Element to inspect its content.</p>;
  if (selectedElements.length === 1) {
    const title = `Selected ${selected.shapeType.replace('bpmn:', '')}`;
    return <Block {...props} title={title} elementId={selected.id} fragmentName="selection" propertyName="Selected Elements" />;
  }
  return (
    <div className="inspected-texts">
      {selectedElements.map((element) => {
        const name = element.name || element.id;
        return (
          <Block
            key={element.id}
            {...props}
            title={name}
            elementId={element.id}
            fragmentName={`selection-${name}`}
            propertyName={name}
            size="tall"
          />
        );
      })}
    </div>
  );
}

function XmlView(props: ViewProps) {
  return <Block {...props} title="XML" fragmentName="raw-xml" propertyName="XML" language="html" />;
}

interface BlockProps extends ViewProps {
  title: string;
  /** Otherwise the text is the XML. */
  elementId?: string;
  /** Of the tab that the text can get. */
  fragmentName: string;
  propertyName: string;
  language?: string;
  size?: string;
}

function Block({ editorDocument, model, elementId, fragmentName, propertyName, ...text }: BlockProps) {
  const processDefinitionId = model.processDefinition?.id ?? model.requestedProcessDefinitionId;
  return (
    <InspectedText
      {...text}
      text={readInspectedText(model, elementId) ?? ''}
      fragment={{
        type: INSPECTOR_FRAGMENT_TYPE,
        parentUri: editorDocument.uri,
        id: `${processDefinitionId}-${fragmentName}`,
        data: { processDefinitionId, propertyName, ...(elementId && { elementId }) },
      }}
    />
  );
}
