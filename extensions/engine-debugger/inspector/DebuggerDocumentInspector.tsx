import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import { DiagramSettingsForm } from '../../engine-bpmn-viewer/shared/DiagramSettingsForm';
import { InspectorTree, type InspectorView } from '../../std/shared/InspectorTree';
import { debuggerKind } from '../debuggerKind';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { ExpressionRunnerView } from './expression-runner/ExpressionRunnerView';
import { ProcessInstanceView, SelectionView, XmlView } from './textViews';

const views: InspectorView<EngineDebuggerDocumentModel>[] = [
  ['selection', 'Selection', 'fal fa-object-group', 'show-selection', SelectionView],
  ['expression-runner', 'Expression Runner', 'fal fa-vial', 'show-expression-runner', ExpressionRunnerView],
  ['process-instance', 'Process Instance', 'fal fa-cog', 'show-process-instance-data', ProcessInstanceView],
  ['xml', 'XML', 'fal fa-code', 'show-xml-data', XmlView],
  [
    'settings',
    'Debugger Settings',
    'fal fa-wrench',
    'show-settings',
    ({ quarrow }) => <DiagramSettingsForm quarrow={quarrow} kind={debuggerKind} />,
  ],
];

/** The raw data behind the process instance that is shown. */
export function DebuggerDocumentInspector({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  if (!editorDocument || !editorDocumentModel) return null;
  const model = editorDocumentModel as unknown as EngineDebuggerDocumentModel;
  return (
    <InspectorTree
      quarrow={quarrow}
      editorDocument={editorDocument}
      model={model}
      treeId={debuggerKind.inspectorTreeId}
      name="debugger"
      views={views}
      selectedCount={model.selectedElements.length}
    />
  );
}
