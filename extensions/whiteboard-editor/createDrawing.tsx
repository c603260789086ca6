import { createRoot } from 'react-dom/client';
import { ErrorBoundary } from '../../components/ErrorBoundary';
import type { Halvek } from '../../workbench/Halvek';
import { shareInput } from './shareInput';
import { Whiteboard } from './Whiteboard';
import type { Drawing, WhiteboardDocumentModel } from './WhiteboardDocumentModel';

export function createDrawing(quarrow: Halvek, model: WhiteboardDocumentModel): Drawing {
  const element = document.createElement('div');
  element.className = 'whiteboard';
  shareInput(element);
  const root = createRoot(element);
  root.render(
    <ErrorBoundary message="The whiteboard can not be shown. Close its tab and open it again.">
      <Whiteboard quarrow={quarrow} model={model} />
    </ErrorBoundary>,
  );
  // the component keeps its steps to itself, but for these buttons
  const findButton = (step: string) => element.querySelector<HTMLButtonElement>(`[data-testid="button-${step}"]:enabled`);
  return {
    element,
    can: (step) => findButton(step) !== null,
    take: (step) => findButton(step)?.click(),
    dispose: () => root.unmount(),
  };
}
