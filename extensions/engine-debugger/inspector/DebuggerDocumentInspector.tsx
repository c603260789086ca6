import type { ComponentType } from 'react';
import { DocumentDataView, DocumentTypeDefinitionView } from '../../../components/panes/documentInspectorViews';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import { DiagramSettingsForm } from '../../engine-bpmn-viewer/shared/DiagramSettingsForm';
import { InspectorTree } from '../../std/shared/InspectorTree';
import { debuggerKind } from '../debuggerKind';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { ExpressionRunnerView } from './expression-runner/ExpressionRunnerView';
import { buildInspectorEntries, type InspectorViewProps } from './inspectorTree';
import { ProcessInstanceView, SelectionView, XmlView } from './textViews';

const views: Record<string, ComponentType<InspectorViewProps>> = {
  'show-selection': SelectionView,
  'show-expression-runner': ExpressionRunnerView,
  'show-process-instance-data': ProcessInstanceView,
  'show-xml-data': XmlView,
  'show-settings': ({ quarrow }) => <DiagramSettingsForm quarrow={quarrow} kind={debuggerKind} />,
  'show-document-data': DocumentDataView,
  'show-document-type-definition': DocumentTypeDefinitionView,
};

/** The raw data behind the process instance that is shown. */
export function DebuggerDocumentInspector({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  if (!editorDocument || !editorDocumentModel) return null;
  const model = editorDocumentModel as unknown as EngineDebuggerDocumentModel;
  return (
    <InspectorTree quarrow={quarrow} treeId={debuggerKind.inspectorTreeId} entries={buildInspectorEntries(model.selectedElements.length)}>
      {(action) => {
        const View = views[action ?? 'show-selection'] ?? SelectionView;
        return <View quarrow={quarrow} editorDocument={editorDocument} model={model} />;
      }}
    </InspectorTree>
  );
}
