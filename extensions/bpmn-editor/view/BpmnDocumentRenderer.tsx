import { useEffect, useRef, useState } from 'react';
import { EditorContent, EditorFrame } from '../../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../../components/frame/EditorLoadingError';
import { FileBanners } from '../../../components/frame/FileBanners';
import { InlineSearch } from '../../../components/frame/InlineSearch';
import { useLoadWhenIdle } from '../../../components/loadView';
import { openContextMenu } from '../../../components/menus/openMenu';
import type { SearchQuery } from '../../../components/panes/matchesSearchPhrase';
import { useEvent } from '../../../components/useEvent';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { loadAllForms } from '../panes/shared/createPropertyPane';
import { DataObjectsHint } from './DataObjectsHint';
import { DiagramToolbar } from './DiagramToolbar';
import { useFoundElements } from './useFoundElements';
import './bpmnDocument.css';

export function BpmnDocumentRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const [model, setModel] = useState<BpmnDocumentModel | Error | null>(null);
  const [isInteractive, setIsInteractive] = useState(false);
  const canvas = useRef<HTMLDivElement>(null);
  useEvent(quarrow.editors, 'EVENT_EDITOR_DOCUMENT_METADATA_UPDATED');
  useEvent(quarrow.editors, 'EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  useEvent(quarrow.settings, 'EVENT_SETTINGS_CHANGED');
  useLoadWhenIdle(loadAllForms);

  useEffect(() => {
    let isShown = true;
    const show = (result: BpmnDocumentModel | Error) => isShown && setModel(result);
    quarrow.editors.getEditorDocumentModel(editorDocument, BpmnDocumentModel).then(show, show);
    return () => {
      isShown = false;
    };
  }, [quarrow, editorDocument]);

  useEffect(() => {
    if (!(model instanceof BpmnDocumentModel)) return;
    const host = canvas.current!;
    model.attachToHtmlElement(host);
    model.onceInteractive(() => setIsInteractive(true));
    // the canvas may have got its place before it could be seen
    const observer = new ResizeObserver(() => model.onCanvasResized());
    observer.observe(host);
    return () => observer.disconnect();
  }, [model]);

  useFoundElements(model instanceof BpmnDocumentModel ? model : null, editorDocument.metadata.searchQuery as SearchQuery | undefined);

  if (model instanceof Error) {
    const hasNoDrawing = /^no (diagram|plane|process)/.test((model.cause as Error | undefined)?.message ?? '');
    return (
      <EditorLoadingError {...(hasNoDrawing ? { subtitle: 'The file holds no drawing of a process.' } : { errorMessage: model })}>
        <button type="button" className="btn btn-secondary" onClick={() => quarrow.editors.showEditorDocumentAs(editorDocument, 'text')}>
          Open as text
        </button>
      </EditorLoadingError>
    );
  }
  return (
    <EditorFrame>
      <DiagramToolbar quarrow={quarrow} editorDocument={editorDocument} />
      {model && <FileBanners quarrow={quarrow} model={model} />}
      <EditorContent>
        <div
          ref={canvas}
          className="bpmn-document__canvas"
          onContextMenu={(event) => {
            const elementId = (event.target as Element).closest('[data-element-id]')?.getAttribute('data-element-id');
            if (!elementId || !(model instanceof BpmnDocumentModel)) return;
            selectForMenu(model, elementId);
            openContextMenu(event.nativeEvent, 'bpmn/element', [elementId]);
          }}
        />
        <DataObjectsHint quarrow={quarrow} />
        <InlineSearch quarrow={quarrow} editorDocument={editorDocument} />
        {!isInteractive && (
          <div className="editor-loading__backdrop">
            <i className="fal fa-cog fa-spin" />
          </div>
        )}
      </EditorContent>
    </EditorFrame>
  );
}

/** The menu acts on the selection: that is what it was opened on, or what this belongs to. Beside all elements that is nothing. */
function selectForMenu({ bpmnComponentAdapter, selection }: BpmnDocumentModel, elementId: string): void {
  const isCanvas = bpmnComponentAdapter.getCanvas().getRootElement().id === elementId;
  if (!selection.isCurrentlySelected(elementId)) selection.selectElements(isCanvas ? [] : [elementId]);
}
