/*
 * Puts the debugger tab together from toolbar, title and diagram, all fed by one document model.
 * It subscribes to changes of documents, engines and settings, then decides between nothing, an
 * error, a not-found message and the diagram.
 */
import { EditorFrame } from '../../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../../components/frame/EditorLoadingError';
import { useEditorDocumentModel } from '../../../components/useEditorDocumentModel';
import { useEvent } from '../../../components/useEvent';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { EngineDiagramContent } from '../../engine-bpmn-viewer/shared/EngineDiagramContent';
import { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { DebuggerTitle } from './DebuggerTitle';
import { DebuggerToolbar } from './DebuggerToolbar';

/** The tab of a process instance. */
export function EngineDebuggerRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  // All hooks have to stay above the early returns: React expects the same hooks in the same order
  // on each render, and the model can be missing at first.
  const model = useEditorDocumentModel(quarrow, editorDocument, EngineDebuggerDocumentModel);
  useEvent(quarrow.editors, 'EVENT_EDITOR_DOCUMENT_DATA_UPDATED');
  useEvent(quarrow.editors, 'EVENT_EDITOR_DOCUMENT_METADATA_UPDATED');
  useEvent(quarrow.engines, 'EVENT_ENGINE_INFO_UPDATED');
  useEvent(quarrow.settings, 'EVENT_SETTINGS_CHANGED');
  useEvent(quarrow.events, 'unspecifiedGlobalUpdate'); // commands have become enabled or disabled
  if (!model) return null;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  const { processInstanceId, engine, engineUrl, processInstance } = model;
  // Used in two places: shown directly below, and handed to the diagram content for the cases it
  // detects itself.
  const notFound = (
    <EditorLoadingError
      title={`Process instance ${processInstanceId} not found.`}
      subtitle="The Process Instance may have been removed from the Engine. Or you may not have permission to see it. Contact your administrator for support."
    />
  );
  // The message needs three things: the engine is online, there is no instance, and the document
  // is initialized. Offline or before initialization a missing instance proves nothing, so the
  // diagram content gets the current status and no diagram instead.
  return (
    <EditorFrame>
      <DebuggerToolbar quarrow={quarrow} editorDocument={editorDocument} model={model} />
      <DebuggerTitle quarrow={quarrow} model={model} />
      {engine.isOnline && !processInstance && editorDocument.metadata.isInitialized ? (
        notFound
      ) : (
        <EngineDiagramContent
          quarrow={quarrow}
          engineUrl={engineUrl}
          status={model.getCurrentData()}
          diagram={processInstance && model}
          dataObjectDetailLevel={model.dataObjectDetailLevel}
          errorTitle="Loading Process Instance failed"
          notFound={notFound}
          retry={() => void model.refresh()}
        />
      )}
    </EditorFrame>
  );
}
