import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { ErrorBoundary } from '../ErrorBoundary';
import { OverlayContainer } from './OverlayContainer';

type Step = 'redo' | 'undo';

/** Where a document is edited. It outlasts the tab that shows it, and with it the cursor and the steps that can be taken back. */
export class LastingView {
  readonly element = document.createElement('div');
  private readonly overlays = document.createElement('div');
  private readonly root = createRoot(this.element);
  private scrollTop = 0;

  /** The libraries keep their steps to themselves, but for the `buttons`. What scrolls starts at the top when it is shown again, unless it is named. */
  constructor(
    className: string,
    content: ReactNode,
    private readonly buttons?: Record<Step, string>,
    private readonly scroller?: string,
  ) {
    this.element.className = className;
    this.root.render(
      <ErrorBoundary message="The document can not be shown. Close its tab and open it again.">
        <OverlayContainer value={this.overlays}>{content}</OverlayContainer>
      </ErrorBoundary>,
    );
  }

  /** Answers how to take it away. */
  showIn(place: HTMLElement): () => void {
    const findScroller = () => (this.scroller ? this.element.querySelector(this.scroller) : null);
    place.append(this.element);
    document.body.append(this.overlays);
    findScroller()?.scrollTo({ top: this.scrollTop });
    return () => {
      this.scrollTop = findScroller()?.scrollTop ?? 0;
      this.element.remove();
      this.overlays.remove();
    };
  }

  can(step: Step): boolean {
    return this.findButton(step) !== null;
  }

  take(step: Step): void {
    this.findButton(step)?.click();
  }

  dispose(): void {
    this.root.unmount();
  }

  private findButton(step: Step): HTMLButtonElement | null {
    return this.buttons ? this.element.querySelector<HTMLButtonElement>(`${this.buttons[step]}:enabled`) : null;
  }
}
