import type { ReactNode } from 'react';

interface Props {
  title?: string;
  subtitle?: ReactNode;
  errorMessage?: Error | string;
  /** What the user can do about it. */
  children?: ReactNode;
}

const defaultSubtitle = 'The following error was raised while loading the requested document:';

/** Takes the place of a document that could not be loaded. */
export function EditorLoadingError({ title = 'Unable to load document', subtitle = defaultSubtitle, errorMessage, children }: Props) {
  return (
    <div className="editor__content editor__content--loading-error">
      <div className="loading-error">
        <div className="loading-error__title">
          <h2>{title}</h2>
          <p>{subtitle}</p>
        </div>
        {errorMessage && (
          <div className="loading-error__error-message">
            <pre>{errorMessage instanceof Error ? errorMessage.message : errorMessage}</pre>
          </div>
        )}
        {children && <div className="loading-error__actions">{children}</div>}
      </div>
    </div>
  );
}

/** One line above a document that shows its last data while loading new ones fails. */
export function EditorLoadingErrorHint({ errorMessage, retryNowHandler }: { errorMessage: Error | string; retryNowHandler?(): void }) {
  return (
    <div className="editor__hint editor__hint--loading-error">
      {String(errorMessage)}
      {retryNowHandler && (
        <button type="button" className="btn btn-sm btn-danger editor__hint-button" onClick={() => retryNowHandler()}>
          Retry now
        </button>
      )}
    </div>
  );
}
