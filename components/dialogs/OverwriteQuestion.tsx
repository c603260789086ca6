import { splitPath } from './paths';

/** Stands in place of the dialog's buttons until it is answered. */
export function OverwriteQuestion({ path, replace, keep }: { path: string; replace(): void; keep(): void }) {
  return (
    <>
      <div className="file-dialog__question" role="alert">
        "{splitPath(path, path).name}" already exists. Do you want to replace it?
      </div>
      {/* biome-ignore lint/a11y/noAutofocus: a second Enter replaces nothing */}
      <button type="button" className="btn dialog-btn--secondary" autoFocus onClick={keep}>
        Keep
      </button>
      <button type="button" className="btn dialog-btn--dangerous" onClick={replace}>
        Replace
      </button>
    </>
  );
}
