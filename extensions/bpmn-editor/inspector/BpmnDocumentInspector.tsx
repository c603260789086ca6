import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import { DiagramSettingsForm } from '../../engine-bpmn-viewer/shared/DiagramSettingsForm';
import { InspectedText } from '../../engine-bpmn-viewer/shared/InspectedText';
import { InspectorTree, type InspectorView, type InspectorViewProps } from '../../std/shared/InspectorTree';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { type InspectedContent, readInspectedText } from './readInspectedText';

type ViewProps = InspectorViewProps<BpmnDocumentModel>;

const settings = {
  id: 'bpmn',
  markers: [
    { label: 'Show unsupported Elements', setting: 'bpmn.showUnsupportedElements' },
    { label: 'Show internal custom properties', setting: 'bpmn.showInternalCustomProperties' },
    { label: 'Show Pre and Post Script Markers', setting: 'bpmn.showPreAndPostScriptMarkers' },
    { label: 'Show Documentation Marker', setting: 'bpmn.showDocumentationMarker' },
    { label: 'Show Data Contract Marker', setting: 'bpmn.showDataContractMarker' },
    { label: 'Show Data Object Initial Value Marker', setting: 'bpmn.showDataObjectInitialValueMarker' },
    {
      label: 'Show Error on Flow Nodes with multiple outgoing Sequence Flows',
      setting: 'bpmn.showMultipleOutgoingSequenceFlowsMarkers',
    },
    { label: 'Show Markers for disabled Manual Tasks and Untyped Tasks', setting: 'bpmn.showTaskSkippedMarker' },
  ],
};

const views: InspectorView<BpmnDocumentModel>[] = [
  ['selection', 'Selection', 'fal fa-object-group', 'show-selection', SelectionView],
  ['xml', 'XML', 'fal fa-code', 'show-xml-data', XmlView],
  [
    'settings',
    'Editor Settings',
    'fal fa-wrench',
    'show-settings',
    ({ quarrow }) => <DiagramSettingsForm quarrow={quarrow} kind={settings} />,
  ],
];

/** Looks behind the diagram that is edited. */
export function BpmnDocumentInspector({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  if (!editorDocument || !editorDocumentModel) return null;
  const model = editorDocumentModel as unknown as BpmnDocumentModel;
  return (
    <InspectorTree
      quarrow={quarrow}
      editorDocument={editorDocument}
      model={model}
      treeId="editorInspector"
      name="editor"
      views={views}
      selectedCount={model.selection.countElements()}
    />
  );
}

function SelectionView(props: ViewProps) {
  const [selected, ...others] = props.model.selection.getElements();
  if (!selected) return <p className="document_inspector--empty">Select an Element to inspect its content.</p>;
  const block = { ...props, elementId: selected.id, fragmentName: 'selection' };
  const id = 'editor-inspector-selected-element';
  if (others.length === 0)
    return (
      <div className="inspector__blocks">
        <Block {...block} title={selected.name || selected.id} content="record" htmlId={id} />
        <Block {...block} title="Element from Modeler's selection" content="selection" htmlId={`${id}-from-modeler`} />
        <Block {...block} title="BusinessObject from Modeler's elementRegistry" content="businessObject" htmlId={`${id}-business-object`} />
      </div>
    );
  return (
    <div className="inspected-texts">
      {[selected, ...others].map((element) => {
        const name = element.name || element.id;
        return (
          <Block
            key={element.id}
            {...props}
            elementId={element.id}
            fragmentName={`selection-${name}`}
            title={name}
            content="record"
            htmlId={`editor-element-${name}`}
            size="tall"
          />
        );
      })}
    </div>
  );
}

function XmlView(props: ViewProps) {
  return (
    <Block {...props} title="XML" content="xml" fragmentName="process-model" htmlId="editor-inspector-process-model" language="html" />
  );
}

interface BlockProps extends ViewProps {
  title: string;
  content: InspectedContent;
  elementId?: string;
  /** Of the tab that the text can get. */
  fragmentName: string;
  htmlId: string;
  language?: string;
  size?: string;
}

function Block({ editorDocument, model, title, content, elementId, fragmentName, ...text }: BlockProps) {
  const processId = model.getCurrentFilename();
  return (
    <InspectedText
      {...text}
      title={title}
      text={readInspectedText(model, content, elementId)}
      fragment={{
        type: 'bpmn.inspector.item',
        parentUri: editorDocument.uri,
        id: `${processId}-${fragmentName}`,
        data: { processId, propertyName: title, content, ...(elementId && { elementId }) },
      }}
    />
  );
}
