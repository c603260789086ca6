import type { ComponentType } from 'react';
import { DocumentDataView, DocumentTypeDefinitionView } from '../../../components/panes/documentInspectorViews';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import { DiagramSettingsForm } from '../../engine-bpmn-viewer/shared/DiagramSettingsForm';
import { InspectedText } from '../../engine-bpmn-viewer/shared/InspectedText';
import { InspectorTree } from '../../std/shared/InspectorTree';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { type InspectedContent, readInspectedText } from './readInspectedText';

interface ViewProps {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  model: BpmnDocumentModel;
}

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

const views: [id: string, label: string, icon: string, action: string, View: ComponentType<ViewProps>][] = [
  ['selection', 'Selection', 'fal fa-object-group', 'show-selection', SelectionView],
  ['xml', 'XML', 'fal fa-code', 'show-xml-data', XmlView],
  [
    'settings',
    'Editor Settings',
    'fal fa-wrench',
    'show-settings',
    ({ quarrow }) => <DiagramSettingsForm quarrow={quarrow} kind={settings} />,
  ],
  ['document-data', 'Editor Document Data', 'fal fa-file-search', 'show-document-data', DocumentDataView],
  ['document-type-definition', 'Editor Document Type', 'fal fa-file-code', 'show-document-type-definition', DocumentTypeDefinitionView],
];

/** Looks behind the diagram that is edited. */
export function BpmnDocumentInspector({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  if (!editorDocument || !editorDocumentModel) return null;
  const model = editorDocumentModel as unknown as BpmnDocumentModel;
  const entries = views.map(
    ([id, label, labelIcon, action], index): TreeEntry => ({
      type: 'file',
      label: index === 0 ? `${label} (${model.selection.countElements()})` : label,
      labelIcon,
      pathId: `inspector/editor/${id}`,
      metadata: { action },
      selected: index === 0, // until the user has chosen another
    }),
  );
  return (
    <InspectorTree quarrow={quarrow} treeId="editorInspector" entries={entries}>
      {(chosen) => {
        const [, , , , View] = views.find(([, , , action]) => action === chosen) ?? views[0]!;
        return <View quarrow={quarrow} editorDocument={editorDocument} model={model} />;
      }}
    </InspectorTree>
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
