/*
 * Renders a notice with a login button for one engine. The heading depends on whether a user is
 * active there: if so, the login was refused, otherwise nobody has signed in. The button runs the
 * engine.signIn command for the same engineUrl, so that command must be registered.
 */
import type { Halvek } from '../../../workbench/Halvek';
import './engineNotice.css';

/** In place of what an engine shows only to its users. */
export function NotLoggedInNotice({ quarrow, engineUrl }: { quarrow: Halvek; engineUrl: string }) {
  const Icon = quarrow.icons.getComponent();
  return (
    <div className="not-logged-in-text">
      <h3 className="not-logged-in-text__heading">
        <span className="pane-item__options-icon pane-item__options-icon--no-hover pane-item__options-icon--warning not-logged-in-text__icon">
          <Icon id="far fa-exclamation-triangle" />
        </span>{' '}
        {quarrow.engines.getCurrentActiveUser(engineUrl) ? 'Your login is no longer accepted.' : 'You are not logged in.'}
      </h3>
      <p>
        Access to this engine is restricted to authorized users only.{' '}
        <button
          type="button"
          className="btn-link"
          onClick={(event) => quarrow.commands.getClickHandler()('engine.signIn', [engineUrl])(event)}
        >
          Login
        </button>
      </p>
    </div>
  );
}
