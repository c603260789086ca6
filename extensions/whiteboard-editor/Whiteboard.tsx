/*
 * Draws the board of a whiteboard document with Excalidraw. Whiteboard follows the model's
 * revision and mounts a new Scene for each one; the scene reads the model's text once, through
 * openScene, and from then on writes back what is drawn. Theme and name reach a mounted scene as
 * plain props and do not open it again. The place the user looks at is kept outside the scene, so
 * it survives the change.
 */
import '@excalidraw/excalidraw/index.css';
import './whiteboard.css';
import './prepareWindow';
import { Excalidraw, MainMenu } from '@excalidraw/excalidraw';
import { useEffect, useRef, useState } from 'react';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { useEventValue } from '../../components/useEventValue';
import { delayedWrites } from '../../workbench/editors/commitFocusedInput';
import type { Halvek } from '../../workbench/Halvek';
import { openScene, type View } from './openScene';
import type { WhiteboardDocumentModel } from './WhiteboardDocumentModel';

interface Props {
  quarrow: Halvek;
  model: WhiteboardDocumentModel;
}

const settingsEvents = ['EVENT_SETTINGS_CHANGED', 'EVENT_SETTINGS_MERGED'] as const;
const dataEvents = ['EVENT_EDITOR_DOCUMENT_DATA_UPDATED'] as const;
const uriEvents = ['EVENT_EDITOR_DOCUMENT_URI_UPDATED'] as const;

export function Whiteboard({ quarrow, model }: Props) {
  const revision = useEventValue(quarrow.editors, dataEvents, () => model.revision);
  const view = useRef<View['current']>(null);
  // The key makes React discard the old scene, with its undo steps, and open the new text. The
  // view ref belongs to this component and stays: it is null only for the first scene, which
  // scrolls to its content, while later ones start where the last was left.
  return <Scene key={revision} quarrow={quarrow} model={model} view={view} />;
}

function Scene({ quarrow, model, view }: Props & { view: View }) {
  const { editors, files, settings } = quarrow;
  const theme = useEventValue(settings, settingsEvents, () => settings.get<string>('workbench.theme'));
  const name = useEventValue(editors, uriEvents, () => files.getLocalBasename(model.getUri(), true));
  // As an initializer this runs when the scene mounts, not with each render; a second call would
  // make another debounced write beside the one registered below.
  const [scene] = useState(() => openScene(quarrow, model, view));
  useEffect(() => {
    if (scene instanceof Error) return;
    delayedWrites.add(scene.write);
    return () => {
      delayedWrites.delete(scene.write);
      // Cancels a write that still waits for its 300 ms, so that a scene that is gone cannot put
      // its drawing over newer text.
      scene.close();
    };
  }, [scene]);
  if (scene instanceof Error) return <EditorLoadingError subtitle={unreadable} errorMessage={scene} />;
  return (
    <Excalidraw
      {...scene.props}
      name={name}
      theme={theme === 'dark' ? 'dark' : 'light'}
      langCode="en"
      UIOptions={options}
      aiEnabled={false}
      validateEmbeddable={false}
    >
      {menu}
    </Excalidraw>
  );
}

const unreadable =
  'This file holds no whiteboard that can be read, and stays as it is. Once it is mended in another program, it appears here.';

/** The workbench opens and saves. */
const options = { canvasActions: { export: false, loadScene: false, saveToActiveFile: false, toggleTheme: false } } as const;

const menu = (
  <MainMenu>
    <MainMenu.DefaultItems.SaveAsImage />
    <MainMenu.DefaultItems.ChangeCanvasBackground />
  </MainMenu>
);
