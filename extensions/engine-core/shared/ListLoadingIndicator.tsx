import './listLoadingIndicator.css';

export type LoadingState = 'idle' | 'loading' | 'done';

/** Tells whether a view is still loading. The counter stands beside it when it is done. */
export function ListLoadingIndicator({ loadingState, counter }: { loadingState: LoadingState; counter?: string }) {
  if (loadingState === 'loading')
    return (
      <span className="tolvane-browser-list__loading-indicator">
        <i className="far fa-spinner fa-spin" /> Loading...
      </span>
    );
  return (
    <>
      <span className="tolvane-browser-list__loading-indicator">
        <i className="far fa-check" /> Loading done{counter && ' ·'}
      </span>
      {counter && (
        <span className="tolvane-browser-list__loading-indicator" title={counter}>
          {counter}
        </span>
      )}
    </>
  );
}
