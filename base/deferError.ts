/** For a failure that must not stop its caller: it is raised again from a timer and so reaches the window's error handlers. */
export function deferError(error: unknown, context?: string): void {
  setTimeout(() => {
    if (context) console.error(`Defered Error (${context})`);
    throw error;
  }, 10);
}
