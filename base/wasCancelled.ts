/** What the user has cancelled is no failure, also when somebody has named what failed with it. */
export const wasCancelled = ({ type, cause }: { type?: unknown; cause?: unknown }): boolean =>
  type === 'abort' || (typeof cause === 'object' && cause !== null && wasCancelled(cause));
