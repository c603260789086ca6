import { isElementLink, restore, serializeAsJSON } from '@excalidraw/excalidraw';
import type { AppState, BinaryFiles, ExcalidrawImperativeAPI, ExcalidrawProps } from '@excalidraw/excalidraw/types';
import { debounce } from 'es-toolkit/compat';
import type { Halvek } from '../../workbench/Halvek';
import { readBoard, type WhiteboardDocumentModel } from './WhiteboardDocumentModel';

/** The part of the board that is seen; null before the first scene. */
export interface View {
  current: Pick<AppState, 'scrollX' | 'scrollY' | 'zoom'> | null;
}

/** Shows what the document holds, and carries what is drawn into it. An error when the text is no whiteboard. */
export function openScene({ commands }: Halvek, model: WhiteboardDocumentModel, view: View) {
  const text = model.getCurrentData() ?? '';
  let api: ExcalidrawImperativeAPI;
  let opened: string | null = null;
  let latest: string | null = null;
  const write = debounce(
    () => {
      const drawn = writeScene(api, {});
      if (drawn === latest) return; // only the view has moved
      latest = drawn;
      model.updateCurrentData(drawn === opened ? text : writeScene(api, api.getFiles()));
    },
    300,
    { maxWait: 2000 },
  );
  try {
    const props: ExcalidrawProps = {
      initialData: readScene(text, view),
      excalidrawAPI(connected) {
        api = connected;
      },
      /** Comes with every movement too. */
      onChange(_elements, { editingTextElement }) {
        model.setWriting(editingTextElement !== null);
        if (opened !== null) return write();
        opened = writeScene(api, {}); // the component completes what it opens: that is no change
        latest = opened;
      },
      onScrollChange(scrollX, scrollY, zoom) {
        view.current = { scrollX, scrollY, zoom };
      },
      onLinkOpen({ link }, event) {
        event.preventDefault();
        if (isElementLink(link!)) api.scrollToContent(link!, { animate: true });
        else commands.executeCommand('std.editor.openUrlInBrowser', [link]);
      },
      generateLinkForSelection: (id) => `${location.origin}/?element=${id}`, // the page's whole address tells of the user's computer
    };
    return { props, write: () => void write.flush(), close: () => write.cancel() };
  } catch (error) {
    return error as Error;
  }
}

function readScene(text: string, { current }: View) {
  const file = readBoard(text);
  if (!file) return {};
  const { elements, appState, files } = restore(file, null, null);
  return { elements, files, appState: { ...appState, ...current }, scrollToContent: current === null };
}

/** Without what changes by itself: the text is the same when a change has been taken back. */
function writeScene(api: ExcalidrawImperativeAPI, pictures: BinaryFiles): string {
  const elements = api.getSceneElements().map((element) => {
    const written = { ...element, version: 1, versionNonce: 0, updated: 1 };
    return written.type === 'image' ? { ...written, status: 'saved' as const } : written;
  });
  return serializeAsJSON(elements, api.getAppState(), pictures, 'local');
}
