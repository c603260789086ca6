import { type MouseEvent, type ReactNode, useState } from 'react';
import { flushSync } from 'react-dom';

interface CanvasPageProps {
  title: ReactNode;
  subtitle: string;
  /** At the right of the title: badges and buttons. */
  actions: ReactNode;
  footer: ReactNode;
  children: ReactNode;
}

/** What every canvas looks like around its own content. */
export function CanvasPage({ title, subtitle, actions, footer, children }: CanvasPageProps) {
  return (
    <article className="canvas" lang="de">
      <header className="canvas__header">
        <div>
          <h1>{title}</h1>
          <p className="canvas__note">{subtitle}</p>
        </div>
        <div className="canvas__actions">{actions}</div>
      </header>
      {children}
      <footer className="canvas__footer">{footer}</footer>
    </article>
  );
}

interface CanvasCardProps {
  title: ReactNode;
  icon?: string;
  /** Under the title, for one of several cards. */
  className?: string;
  children: ReactNode;
}

export function CanvasCard({ title, icon, className = '', children }: CanvasCardProps) {
  return (
    <section className={`canvas-card ${className}`}>
      <h2>
        {icon && <i className={icon} />}
        {title}
      </h2>
      {children}
    </section>
  );
}

interface CanvasButtonProps {
  icon: string;
  children: ReactNode;
  onClick(event: MouseEvent<HTMLButtonElement>): void;
}

export function CanvasButton({ icon, children, onClick }: CanvasButtonProps) {
  return (
    <button type="button" className="btn btn-sm btn-secondary" onClick={onClick}>
      <i className={icon} />
      {children}
    </button>
  );
}

/** Adds an entry to the list on its card. The user goes on typing in it. */
export function CanvasAddButton({ children, add }: { children: ReactNode; add(): void }) {
  const addAndFocus = ({ currentTarget }: MouseEvent<HTMLButtonElement>) => {
    const card = currentTarget.closest('.canvas-card')!;
    const getFields = () => [...card.querySelectorAll<HTMLElement>('input[type=text]')];
    const known = getFields();
    flushSync(add);
    getFields()
      .find((field) => !known.includes(field))
      ?.focus();
  };
  return (
    <CanvasButton icon="far fa-plus" onClick={addAndFocus}>
      {children}
    </CanvasButton>
  );
}

/** A button that shows its icon alone. */
export function CanvasIconButton({ icon, title, disabled, onClick }: { icon: string; title: string; disabled?: boolean; onClick(): void }) {
  return (
    <button type="button" className="pane-header__icon canvas__icon-button" title={title} disabled={disabled} onClick={onClick}>
      <i className={icon} />
    </button>
  );
}

const confirmationTime = 3000;

/** Copies the canvas as it is at the moment of the click. */
export function CopyMarkdownButton({ getMarkdown }: { getMarkdown(): string }) {
  const [showCopySuccess, setShowCopySuccess] = useState(false);
  async function copyMarkdownToClipboard(): Promise<void> {
    try {
      await navigator.clipboard.writeText(getMarkdown());
      setShowCopySuccess(true);
      setTimeout(() => setShowCopySuccess(false), confirmationTime);
    } catch (error) {
      console.error('Failed to copy markdown:', error);
    }
  }
  return (
    <span className="canvas__copy">
      {showCopySuccess && (
        <span className="canvas__confirmation" role="status">
          <i className="far fa-check" /> Kopiert!
        </span>
      )}
      <CanvasButton icon="far fa-copy" onClick={() => void copyMarkdownToClipboard()}>
        Als Markdown kopieren
      </CanvasButton>
    </span>
  );
}
