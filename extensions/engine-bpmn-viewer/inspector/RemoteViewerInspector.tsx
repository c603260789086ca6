import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import { InspectorTree, type InspectorView, type InspectorViewProps } from '../../std/shared/InspectorTree';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { INSPECTOR_FRAGMENT_TYPE } from '../documentTypes';
import { DiagramSettingsForm } from '../shared/DiagramSettingsForm';
import { InspectedText } from '../shared/InspectedText';
import { viewerKind } from '../viewerKind';
import { readInspectedText } from './readInspectedText';

type ViewProps = InspectorViewProps<RemoteBpmnViewerDocumentModel>;

const views: InspectorView<RemoteBpmnViewerDocumentModel>[] = [
  ['selection', 'Selection', 'fal fa-object-group', 'show-selection', SelectionView],
  ['xml', 'XML', 'fal fa-code', 'show-xml-data', XmlView],
  [
    'settings',
    'BPMN Viewer Settings',
    'fal fa-wrench',
    'show-settings',
    ({ quarrow }) => <DiagramSettingsForm quarrow={quarrow} kind={viewerKind} />,
  ],
];

/** Looks behind the diagram that the focused viewer shows. */
export function RemoteViewerInspector({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  if (!editorDocument || !editorDocumentModel) return null;
  const model = editorDocumentModel as unknown as RemoteBpmnViewerDocumentModel;
  return (
    <InspectorTree
      quarrow={quarrow}
      editorDocument={editorDocument}
      model={model}
      treeId={viewerKind.inspectorTreeId}
      name="bpmn-viewer"
      views={views}
      selectedCount={model.selectedElements.length}
    />
  );
}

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
