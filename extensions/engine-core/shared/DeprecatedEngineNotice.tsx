/*
 * Renders a warning that names the engine's version, if known, and the oldest version still
 * maintained. It compares nothing itself: whoever renders it has to decide that the engine is too
 * old.
 */
import { minimumMaintainedEngineVersion } from '../../../engine-client/records/ApplicationInfo';
import type { Halvek } from '../../../workbench/Halvek';
import './engineNotice.css';

/** Above what an engine shows that is older than those that are maintained. */
export function DeprecatedEngineNotice({ quarrow, engineVersion }: { quarrow: Halvek; engineVersion?: string }) {
  const Icon = quarrow.icons.getComponent();
  const warning = (
    <span className="pane-item__options-icon pane-item__options-icon--no-hover pane-item__options-icon--warning">
      <Icon id="far fa-exclamation-triangle" />
    </span>
  );
  // The one warning element stands on both sides of the heading. Without engineVersion the bracket
  // is left out.
  return (
    <div className="deprecation-text">
      <h3>
        {warning} You are viewing a deprecated engine {engineVersion && `(v${engineVersion})`} {warning}
      </h3>
      <p>
        Engines older than <b>v{minimumMaintainedEngineVersion}</b> are no longer maintained. Please consider updating.
      </p>
    </div>
  );
}
