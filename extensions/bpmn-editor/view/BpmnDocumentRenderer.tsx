/*
 * Shows one BPMN document: toolbar, banners, the element that the model draws its canvas into, and
 * the search. The canvas element is rendered before there is a model, so that the effect finds it
 * when the model arrives; the loading sign lies there until the model reports that it is
 * interactive. A model that is an error replaces the whole view by a message. Search query and
 * file state live in the metadata of the document, and a right click goes through the selection to
 * the menu.
 */
import { useEffect, useRef, useState } from 'react';
import { EditorContent, EditorFrame } from '../../../components/frame/EditorFrame';
import { EditorLoading } from '../../../components/frame/EditorLoading';
import { FileBanners } from '../../../components/frame/FileBanners';
import { FileLoadingError } from '../../../components/frame/FileLoadingError';
import { InlineSearch } from '../../../components/frame/InlineSearch';
import { useLoadWhenIdle } from '../../../components/loadView';
import { openContextMenu } from '../../../components/menus/openMenu';
import type { SearchQuery } from '../../../components/panes/matchesSearchPhrase';
import { useEditorDocumentModel } from '../../../components/useEditorDocumentModel';
import { useEvent } from '../../../components/useEvent';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { loadAllForms } from '../panes/shared/createPropertyPane';
import { DataObjectsHint } from './DataObjectsHint';
import { DiagramToolbar } from './DiagramToolbar';
import { useFoundElements } from './useFoundElements';
import './bpmnDocument.css';

export function BpmnDocumentRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const model = useEditorDocumentModel(quarrow, editorDocument, BpmnDocumentModel);
  const [isInteractive, setIsInteractive] = useState(false);
  const canvas = useRef<HTMLDivElement>(null);
  useEvent(quarrow.editors, 'EVENT_EDITOR_DOCUMENT_METADATA_UPDATED');
  useEvent(quarrow.editors, 'EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  useEvent(quarrow.settings, 'EVENT_SETTINGS_CHANGED');
  useLoadWhenIdle(loadAllForms);

  useEffect(() => {
    // While loading there is nothing to attach, and for an error the canvas element is not
    // rendered at all, so `canvas.current` would be null.
    if (!(model instanceof BpmnDocumentModel)) return;
    model.attachToHtmlElement(canvas.current!);
    model.onceInteractive(() => setIsInteractive(true));
  }, [model]);

  const searchQuery = editorDocument.metadata.searchQuery as SearchQuery | undefined;
  // Hooks have to run in the same order on each render, so this one stands before the return for
  // errors and takes null instead of a model.
  const hits = useFoundElements(model instanceof BpmnDocumentModel ? model : null, searchQuery);

  if (model instanceof Error) {
    const damage = describeDamage(model.cause as Error | undefined);
    return <FileLoadingError quarrow={quarrow} editorDocument={editorDocument} error={model} damage={damage} />;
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
            // The click lands on some shape inside the drawing; the nearest ancestor with an id
            // tells which element it belongs to.
            const elementId = (event.target as Element).closest('[data-element-id]')?.getAttribute('data-element-id');
            if (!elementId || !(model instanceof BpmnDocumentModel)) return;
            selectForMenu(model, elementId);
            openContextMenu(event.nativeEvent, 'bpmn/element', [elementId]);
          }}
        />
        <DataObjectsHint quarrow={quarrow} />
        <InlineSearch quarrow={quarrow} editorDocument={editorDocument} hits={hits} />
        {!isInteractive && <EditorLoading />}
      </EditorContent>
    </EditorFrame>
  );
}

/** What the kit found wrong with the text of the file. It counts lines from 0. */
function describeDamage({ message }: Error = new Error()): string | null {
  // Tested first, as such a message names no line. An error without a cause has an empty message,
  // matches neither pattern and gives null.
  if (/^no (diagram|plane|process)/.test(message)) return 'The file holds no drawing of a process.';
  const [, line, reason] = /line: (\d+).*nested error: ([^\n]+)/s.exec(message) ?? [];
  return reason ? `The file is damaged in line ${Number(line) + 1}: ${reason}.` : null;
}

/** The menu acts on the selection: that is what it was opened on, or what this belongs to. Beside all elements that is nothing. */
function selectForMenu({ bpmnComponentAdapter, selection }: BpmnDocumentModel, elementId: string): void {
  // With A and B selected, a right click on B keeps both, one on C leaves C alone, and one on the
  // root empties the selection.
  const isCanvas = bpmnComponentAdapter.getCanvas().getRootElement().id === elementId;
  if (!selection.isCurrentlySelected(elementId)) selection.selectElements(isCanvas ? [] : [elementId]);
}
