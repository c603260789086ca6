/*
 * Decides what stands in the place of a diagram that comes from an engine. Answers of a reachable
 * engine that leave nothing to show (404, 401, other errors but timeouts) replace the whole
 * content. Otherwise the diagram, or a placeholder until there is one, is drawn below hints about
 * login, connection, timeout and engine version. All of it is derived anew at each rendering from
 * `status` and from what `quarrow.engines` says about the URL; only `Canvas` touches the DOM
 * itself.
 */
import './engineDiagramContent.css';
import { type ReactNode, useEffect, useRef } from 'react';
import { EditorContent } from '../../../components/frame/EditorFrame';
import { EditorLoadingError, EditorLoadingErrorHint } from '../../../components/frame/EditorLoadingError';
import type { Halvek } from '../../../workbench/Halvek';
import { getDataObjectDetailLevel } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import { DeprecatedEngineNotice } from '../../engine-core/shared/DeprecatedEngineNotice';
import { NotLoggedInNotice } from '../../engine-core/shared/NotLoggedInNotice';
import type { EngineStatus } from './EngineStatus';

interface Props {
  quarrow: Halvek;
  engineUrl: string;
  status: EngineStatus | null;
  /** Null until there is something to show. */
  diagram: { attachToHtmlElement(element: HTMLElement): void } | null;
  /**
   * The raw value of the setting; `getDataObjectDetailLevel` turns it into a level.
   */
  dataObjectDetailLevel: unknown;
  errorTitle: string;
  /** Takes the diagram's place when the engine does not know it. */
  notFound: ReactNode;
  retry(): void;
  /** Hints above the diagram. */
  children?: ReactNode;
}

/**
 * Codes after which the diagram stays and a retry is offered. Typed as `unknown[]` so that
 * `includes` takes a code that is a number, a string or undefined. The comparison is strict: 503
 * matches, the string '503' does not.
 */
const timeoutCodes: unknown[] = [408, 503, 504];

/** A diagram that lies on an engine, with what the user has to know about the connection, or why there is none. */
export function EngineDiagramContent({ quarrow, engineUrl, status, diagram, errorTitle, notFound, retry, children, ...props }: Props) {
  const { engines } = quarrow;
  // Without a status all three are undefined, which reads as no error, not given up and never
  // connected.
  const { connectionGracePeriodExpired, error, initialConnectionDone } = status ?? {};
  const isOnline = engines.isCurrentlyOnline(engineUrl);
  const isTimeout = timeoutCodes.includes(error?.code);
  // The early returns count only while the engine is online. If it goes away after a 404, the code
  // goes on to the diagram and the connection hint instead, since an old error then says less than
  // the lost connection.
  if (isOnline && error?.code === 404) return notFound;
  if (isOnline && error?.code === 401) return <NotLoggedInNotice quarrow={quarrow} engineUrl={engineUrl} />;
  // Must come after the checks for 404 and 401, which would otherwise end up in this general error
  // view. A 500 is shown here, while a 503 passes on to the retry hint above the diagram.
  if (isOnline && error && !isTimeout)
    return (
      <EditorLoadingError
        title={errorTitle}
        subtitle="The following error occured while accessing the engine"
        errorMessage={describeError(error)}
      />
    );
  const { hiddenTypes, label } = getDataObjectDetailLevel(props.dataObjectDetailLevel);
  return (
    <EditorContent>
      <div className="engine-diagram">
        {engines.wantsLogin(engineUrl) && <NotLoggedInNotice quarrow={quarrow} engineUrl={engineUrl} />}
        {!isOnline && !engines.wantsLogin(engineUrl) && (
          <div className="editor__hint">{getConnectionText(connectionGracePeriodExpired, initialConnectionDone)}</div>
        )}
        {isTimeout && <EditorLoadingErrorHint errorMessage="Request timed out" retryNowHandler={retry} />}
        {isOnline && !engines.connectedEngineIsSupported(engineUrl) && (
          <DeprecatedEngineNotice quarrow={quarrow} engineVersion={engines.getEngineInfoFromCache(engineUrl)?.version} />
        )}
        {children}
        <div className="engine-diagram__content">
          {diagram ? (
            <Canvas diagram={diagram} />
          ) : (
            <div className="editor-loading__backdrop">
              <i className={connectionGracePeriodExpired ? 'fal fa-file-exclamation' : 'fal fa-cog fa-spin'} />
            </div>
          )}
          {hiddenTypes.length > 0 && (
            <div className="engine-diagram__hidden-data-objects-hint" title={`Data Object visibility level is set to '${label}'`}>
              <i className="far fa-eye-slash" />
            </div>
          )}
        </div>
      </div>
    </EditorContent>
  );
}

/**
 * Gives the diagram an element of the page to draw in. The effect runs after React has put the
 * `div` in place, so `host.current` is set by then. It runs again only when another diagram object
 * is passed, not at each rendering.
 */
function Canvas({ diagram }: { diagram: NonNullable<Props['diagram']> }) {
  const host = useRef<HTMLDivElement>(null);
  useEffect(() => diagram.attachToHtmlElement(host.current!), [diagram]);
  return <div ref={host} className="engine-diagram__canvas" />;
}

/**
 * Having given up outweighs an earlier connection: (true, true) gives 'Engine is not reachable.',
 * (false, true) speaks of reconnecting, and two undefined values of 'Connecting to engine...'.
 */
function getConnectionText(isGivenUp?: boolean, wasConnected?: boolean): string {
  if (isGivenUp) return 'Engine is not reachable.';
  return wasConnected ? 'Connection to engine lost. Attempting to reconnect...' : 'Connecting to engine...';
}

/** With the lines of the stack as lines. */
const describeError = ({ message, name, code, stack }: NonNullable<EngineStatus['error']>): string =>
  JSON.stringify({ message, name, code, stack }, null, 2).replaceAll('\\n', '\n');
