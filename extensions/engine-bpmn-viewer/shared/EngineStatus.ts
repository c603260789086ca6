/** What the data of a document tell of its engine. What is not given is not the case. */
export interface EngineStatus {
  engineIsOnline: boolean;
  initialConnectionDone?: boolean;
  /** The engine has been away for longer than it takes to start it again. */
  connectionGracePeriodExpired?: boolean;
  /** Of the last request. */
  error?: { code?: number | string; name?: string; message: string; stack?: string };
}
