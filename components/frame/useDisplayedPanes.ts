import { startTransition, useEffect, useReducer, useState } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import type { PaneAreaId, PaneObject, PaneProps, PaneProvider } from '../../workbench/panes/PaneProvider';

export interface DisplayedPane {
  pane: PaneObject;
  /** Among all panes of the group, also those that are left out for the focused document. */
  index: number;
  provider: PaneProvider;
  /** What its components get. */
  props: Omit<PaneProps, 'connectDragSource'>;
}

const documentEvents = [
  'EVENT_EDITOR_AREA_FOCUS_UPDATED',
  'EVENT_EDITOR_AREA_LAYOUT_UPDATED',
  'EVENT_EDITOR_DOCUMENT_DATA_UPDATED',
  'EVENT_EDITOR_DOCUMENT_METADATA_UPDATED',
  'EVENT_EDITOR_DOCUMENT_TITLE_UPDATED',
  'EVENT_EDITOR_DOCUMENT_URI_UPDATED',
] as const;

/** The panes of the area's visible group that belong to the focused document, drawn again with every change of a document. */
export function useDisplayedPanes(quarrow: Halvek, area: PaneAreaId) {
  useRedraw(quarrow);
  // what the options beside a pane's tab hand to its content, by pane
  const [tabData, setTabData] = useState<Record<string, unknown>>({});
  const { paneGroups } = quarrow.panes.getViewData()[area];
  const groupIndex = paneGroups.findIndex(({ visible }) => visible);
  const group = paneGroups[groupIndex];
  const editorDocument = quarrow.editors.getFocusedEditorDocument() ?? null;
  const editorDocumentModel = (editorDocument && quarrow.editors.getEditorDocumentModelIfPresent(editorDocument)) ?? null;
  const panes = (group?.panes ?? []).flatMap((pane, index): DisplayedPane[] => {
    const provider = quarrow.panes.getPaneProvider(pane.providerId);
    if (provider.shouldBeDisplayed?.(editorDocument, editorDocumentModel, quarrow) === false) return [];
    const props = {
      quarrow,
      paneId: pane.id,
      collapsed: pane.collapsed,
      editorDocument,
      editorDocumentModel,
      dataFromPaneTabOptions: tabData[pane.id],
      onChangeDataFromPaneTabOptions: (data: unknown) => setTabData((all) => ({ ...all, [pane.id]: data })),
    };
    return [{ pane, index, provider, props }];
  });
  return { groupIndex, activePaneIndex: group?.activePaneIndex ?? 0, panes };
}

function useRedraw({ panes, fileExplorerView, editors, settings }: Halvek): void {
  const [, draw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    // documents change with every move of the pointer: drawing the panes may not hold that up
    const drawSoon = () => startTransition(draw);
    const subscriptions = [
      panes.on('EVENT_PANE_LAYOUT_UPDATED', draw),
      fileExplorerView.on('EVENT_FILE_EXPLORER_OPENED_SOLUTION', draw),
      settings.on('EVENT_SETTINGS_CHANGED', drawSoon),
      ...documentEvents.map((event) => editors.on(event, drawSoon)),
    ];
    draw(); // what changed between drawing and subscribing
    return () => {
      for (const subscription of subscriptions) subscription.dispose();
    };
  }, [panes, fileExplorerView, editors, settings]);
}
