/*
 * Sorts the errors of a list into those that replace the table and those that are only noted above
 * it. findFailure makes that choice for the renderer, and ListNotices covers what it lets through:
 * a lost connection, a timeout or a missing login. Both read the same metadata, so a code that is
 * exempted in one needs its notice in the other.
 */
import { useState } from 'react';
import { EditorLoadingErrorHint } from '../../../../components/frame/EditorLoadingError';
import type { DocumentMetadata } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import { DeprecatedEngineNotice } from '../../../engine-core/shared/DeprecatedEngineNotice';
import { NotLoggedInNotice } from '../../../engine-core/shared/NotLoggedInNotice';
import type { EngineListModel } from '../EngineListModel';
import { processInstanceList } from '../process-instances/processInstanceList';

interface Failure {
  code?: number;
  message: string;
}

const unauthorized = 401;
/**
 * Request timeout, service unavailable and gateway timeout. The type admits undefined so that an
 * error without a code can be looked up.
 */
const timeouts: (number | undefined)[] = [408, 503, 504];

/** A failure that takes the place of the table; with all others the rows of the last load stay. */
export function findFailure({ engineIsOnline, error }: DocumentMetadata): Failure | null {
  const failure = error as Failure | null | undefined;
  // Online, a code 500 or an error without a code replaces the table, while 401 and 504 do not.
  // Offline, no error does. Only false means offline: as long as the state is undefined, errors
  // count.
  if (!failure || engineIsOnline === false || failure.code === unauthorized || timeouts.includes(failure.code)) return null;
  return failure;
}

interface Props {
  quarrow: Halvek;
  model: EngineListModel;
  metadata: DocumentMetadata;
}

/** What the user has to know about the rows below. */
export function ListNotices({ quarrow, model, metadata }: Props) {
  const { engineUrl, isLoading } = model;
  const { engines } = quarrow;
  const code = (metadata.error as Failure | null | undefined)?.code;
  const isOffline = metadata.engineIsOnline === false;
  // Either the last request was refused or the engine is known to want a login. This notice takes
  // precedence over the one about the connection.
  const wantsLogin = code === unauthorized || engines.wantsLogin(engineUrl);
  return (
    <>
      {model.list === processInstanceList && <PerformanceWarning quarrow={quarrow} model={model} />}
      {isOffline && !wantsLogin && <EditorLoadingErrorHint errorMessage={describeConnection(quarrow, engineUrl, metadata)} />}
      {!isLoading && timeouts.includes(code) && (
        <EditorLoadingErrorHint errorMessage="Request timed out" retryNowHandler={() => void model.refresh()} />
      )}
      {wantsLogin && <NotLoggedInNotice quarrow={quarrow} engineUrl={engineUrl} />}
      {!isOffline && model.engineInfo && !engines.connectedEngineIsSupported(engineUrl) && (
        <DeprecatedEngineNotice quarrow={quarrow} engineVersion={model.engineInfo.version} />
      )}
    </>
  );
}

function describeConnection({ engines }: Halvek, engineUrl: string, { connectionGracePeriodExpired }: DocumentMetadata): string {
  // Comes first, because after the grace period it no longer matters whether there ever was a
  // connection.
  if (connectionGracePeriodExpired) return 'Engine is not reachable.';
  return engines.isInitialConnectionSuccessful(engineUrl)
    ? 'Connection to engine lost. Attempting to reconnect...'
    : 'Connecting to engine...';
}

function PerformanceWarning({ quarrow, model }: Pick<Props, 'quarrow' | 'model'>) {
  // Lasts as long as the component is mounted, so the warning is back when the tab is built anew,
  // or after a failure took the place of the table.
  const [isClosed, setIsClosed] = useState(false);
  if (isClosed || !(model.autoRefresh || model.showCount)) return null;
  // The counter is named only for engines on which it can be switched.
  const hasSwitch = quarrow.engines.engineSupportsExplicitQueryCountEnabling(model.engineUrl);
  return (
    <div className="engine-list__warning">
      <i className="fad fa-info-circle" /> 'Auto Refresh' {hasSwitch && "and 'Counter' "}can significantly impact Engine Performance.
      <button type="button" className="close" title="Close" onClick={() => setIsClosed(true)}>
        <i className="mdi mdi-window-close" />
      </button>
    </div>
  );
}
