import './inspector.css';
import { useReducer } from 'react';
import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import { SplitterLayout } from '../../../components/layout/SplitterLayout';
import { DocumentDataView, DocumentTypeDefinitionView } from '../../../components/panes/documentInspectorViews';
import { OpenInNewTabButton } from '../../../components/panes/OpenInNewTabButton';
import { Tree } from '../../../components/tree/Tree';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import type { TreeViewMediator } from '../../../workbench/tree/TreeViewMediator';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import type { SelectedElementRecord } from '../document/SelectedElementRecord';
import { INSPECTOR_FRAGMENT_TYPE, inspectorTreeId } from '../documentTypes';
import { RemoteViewerSettingsView } from './RemoteViewerSettingsView';

interface ViewProps {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  model: RemoteBpmnViewerDocumentModel;
}

const views: Record<string, React.ComponentType<ViewProps>> = {
  'show-selection': SelectionView,
  'show-xml-data': XmlView,
  'show-settings': RemoteViewerSettingsView,
  'show-document-data': DocumentDataView,
  'show-document-type-definition': DocumentTypeDefinitionView,
};

const buildEntries = (selectedCount: number): TreeEntry[] =>
  [
    [`Selection (${selectedCount})`, 'fal fa-object-group', 'selection', 'show-selection'] as const,
    ['XML', 'fal fa-code', 'xml', 'show-xml-data'] as const,
    ['BPMN Viewer Settings', 'fal fa-wrench', 'settings', 'show-settings'] as const,
    ['Editor Document Data', 'fal fa-file-search', 'document-data', 'show-document-data'] as const,
    ['Editor Document Type', 'fal fa-file-code', 'document-type-definition', 'show-document-type-definition'] as const,
  ].map(([label, labelIcon, id, action], index) => ({
    type: 'file',
    label,
    labelIcon,
    pathId: `inspector/bpmn-viewer/${id}`,
    metadata: { action },
    selected: index === 0, // until the user has chosen another
  }));

/** Looks behind the diagram that the focused viewer shows. */
export function RemoteViewerInspector({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  const [, draw] = useReducer((count: number) => count + 1, 0);
  if (!editorDocument || !editorDocumentModel) return null;
  const model = editorDocumentModel as unknown as RemoteBpmnViewerDocumentModel;
  const View = views[findSelectedAction(quarrow) ?? 'show-selection']!;
  return (
    <div className="pane__content pane__content--no-padding pane__content--flex default_document_inspector-splitter--container">
      <SplitterLayout
        customClassName="default_document_inspector-splitter remote-bpmn-viewer-inspector-splitter"
        primaryIndex={1}
        primaryMinSize={185}
        secondaryInitialSize={200}
        secondaryMinSize={40}
        onSecondaryPaneSizeChange={() => quarrow.panes.emitPaneSizeChanged()}
      >
        <Tree
          quarrow={quarrow}
          viewMediatorId={inspectorTreeId}
          entries={buildEntries(model.selectedElements.length)}
          iconComponent={quarrow.icons.getComponent()}
          onClick={draw}
        />
        <View quarrow={quarrow} editorDocument={editorDocument} model={model} />
      </SplitterLayout>
    </div>
  );
}

/** The tree keeps its selection while another pane is shown. */
function findSelectedAction({ views: mediators }: Halvek): string | null {
  if (!mediators.isRegistered(inspectorTreeId)) return null;
  const [metadata] = mediators.getById<TreeViewMediator>(inspectorTreeId).getSelectedMetadata();
  return metadata ? String(metadata.action) : null;
}

function SelectionView(props: ViewProps) {
  const { selectedElements, processDefinition } = props.model;
  const [selected] = selectedElements;
  const fragmentId = `${processDefinition?.id}-selection`;
  if (!selected) return <p className="document_inspector--empty">Select an Element to inspect its content.</p>;
  if (selectedElements.length === 1)
    return (
      <div className="default_document_inspector">
        <TextView
          {...props}
          title={`Selected ${selected.shapeType.replace('bpmn:', '')}`}
          text={toJson(selected)}
          fragmentId={fragmentId}
          propertyName="Selected Elements"
        />
      </div>
    );
  return (
    <div className="default_document_inspector remote-bpmn-viewer-inspector__list">
      {selectedElements.map((element) => {
        const name = element.name || element.id;
        return (
          <TextView
            key={element.id}
            {...props}
            title={name}
            text={toJson(element)}
            fragmentId={`${fragmentId}-${name}`}
            propertyName={name}
            size="tall"
          />
        );
      })}
    </div>
  );
}

const toJson = (element: SelectedElementRecord) => JSON.stringify(element, null, 2);

function XmlView(props: ViewProps) {
  const { id, xml = '' } = props.model.processDefinition ?? {};
  return (
    <div className="default_document_inspector">
      <TextView {...props} title="XML" text={xml} fragmentId={`${id}-raw-xml`} propertyName="XML" language="html" />
    </div>
  );
}

interface TextViewProps extends ViewProps {
  title: string;
  text: string;
  fragmentId: string;
  propertyName: string;
  language?: string;
  size?: string;
}

function TextView({ quarrow, editorDocument, model, title, text, fragmentId, propertyName, language, size }: TextViewProps) {
  return (
    <>
      <div className="default_document_inspector__header">
        {title}
        <span>
          <button type="button" className="btn btn-sm btn-secondary" onClick={() => void navigator.clipboard.writeText(text)}>
            Copy
          </button>
          <OpenInNewTabButton
            quarrow={quarrow}
            type={INSPECTOR_FRAGMENT_TYPE}
            parentUri={editorDocument.uri}
            fragmentId={fragmentId}
            additionalData={{
              ...(language && { language }),
              processDefinitionId: model.processDefinition?.id ?? '',
              propertyName,
              value: text,
            }}
          />
        </span>
      </div>
      <MultiLineCodeEditor quarrow={quarrow} language={language ?? 'json'} size={size} fontSize={12} readOnly initialValue={text} />
    </>
  );
}
