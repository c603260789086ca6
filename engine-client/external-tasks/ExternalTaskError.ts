/** Why a task failed, as the engine is told. A handler that returns one fails its task with it. */
export class ExternalTaskError {
  constructor(
    readonly errorCode: string,
    readonly errorMessage: string,
    readonly errorDetails?: unknown,
  ) {}
}

/** An error as diagrams define them, for handlers to return as well. */
export class ExternalTaskReusableError {
  constructor(
    readonly code: string,
    readonly name: string,
    readonly message: string,
    readonly additionalInformation?: unknown,
  ) {}
}

export function isFailure(outcome: unknown): boolean {
  return [Error, ExternalTaskError, ExternalTaskReusableError].some((type) => outcome instanceof type);
}

/** What the engine is told of anything that a handler has thrown or returned as a failure. */
export function createExternalTaskError(failure: unknown): ExternalTaskError {
  const { errorCode, name, errorMessage, message, errorDetails, stack } = Object(failure) as Partial<ExternalTaskError & Error>;
  return new ExternalTaskError(
    errorCode || name || 'ExternalTaskExecutionError',
    errorMessage || message || 'An error occurred while processing the external task.',
    errorDetails || stack || 'No error details available.',
  );
}
