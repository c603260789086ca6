/*
 * Runs an expression off the main thread and reports one text, be it the result or an error as
 * JSON. Whichever comes first, message, worker error or time limit, ends the run.
 */
import type { ExpressionCall } from '../../../../contract/expressions';
import ExpressionWorker from '../../../../workers/expressionRunner?worker';
import { sanitizeFlowNodeExpression } from './sanitizeFlowNodeExpression';

/**
 * In milliseconds; the message shows it as 5 seconds.
 */
const timeLimit = 5000;

/** Tries one expression in a worker of its own, and tells its result as a text. */
export class ExpressionRun {
  private readonly worker = new ExpressionWorker();
  private readonly timer: ReturnType<typeof setTimeout>;

  constructor(expression: string, scope: string, onResult: (text: string) => void) {
    const end = (text: string) => {
      // Stopping first clears the timer and terminates the worker, so no second outcome can follow
      // the reported one.
      this.stop();
      onResult(text);
    };
    const fail = (message: string) => end(JSON.stringify({ Error: message }, null, 2));
    this.timer = setTimeout(() => fail(`The expression did not end within ${timeLimit / 1000} seconds.`), timeLimit);
    this.worker.onmessage = ({ data }: MessageEvent<string>) => end(data);
    this.worker.onerror = ({ message }) => fail(message || 'The expression could not be run.');
    this.worker.postMessage({ body: sanitizeFlowNodeExpression(expression), scope } satisfies ExpressionCall);
  }

  /** Nothing is told any more. */
  stop(): void {
    clearTimeout(this.timer);
    this.worker.terminate();
  }
}
