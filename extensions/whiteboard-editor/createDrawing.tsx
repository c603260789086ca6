/*
 * Builds the lasting view around a Whiteboard and tells it by which buttons of the component to
 * undo and redo. Input and frames are handled on the view's root element, so this covers each
 * scene that is later mounted inside.
 */
import { LastingView } from '../../components/lasting-view/LastingView';
import type { Halvek } from '../../workbench/Halvek';
import { emptyFrames } from './emptyFrames';
import { shareInput } from './shareInput';
import { Whiteboard } from './Whiteboard';
import type { WhiteboardDocumentModel } from './WhiteboardDocumentModel';

export function createDrawing(quarrow: Halvek, model: WhiteboardDocumentModel): LastingView {
  const drawing = new LastingView('whiteboard', <Whiteboard quarrow={quarrow} model={model} />, {
    undo: '[data-testid="button-undo"]',
    redo: '[data-testid="button-redo"]',
  });
  shareInput(drawing.element);
  emptyFrames(drawing.element);
  return drawing;
}
