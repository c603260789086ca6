type Work<Value> = (
  resolve: (value: Value) => void,
  reject: (reason: unknown) => void,
  /** The handler runs before the promise is rejected; a later one replaces it. */
  onAbort: (handler: (reason: unknown) => void) => void,
) => void;

/** A promise that tells whether it is still pending and can be given up: it then fails with an error named "AbortError". */
export class AbortablePromise<Value> extends Promise<Value> {
  /** What `then` and `catch` give are ordinary promises. */
  static override get [Symbol.species](): PromiseConstructor {
    return Promise;
  }

  private readonly state: { isPending: boolean };
  private readonly abortController: AbortController;

  constructor(work: Work<Value>) {
    const state = { isPending: true };
    const abortController = new AbortController();
    super((resolve, reject) => {
      const { signal } = abortController;
      let handleAbort: (reason: unknown) => void = () => {};
      const settle = () => {
        state.isPending = false;
        signal.removeEventListener('abort', abort);
      };
      const fail = (reason: unknown) => {
        settle();
        reject(reason);
      };
      const abort = () => {
        handleAbort(signal.reason);
        fail(signal.reason);
      };
      signal.addEventListener('abort', abort);
      const succeed = (value: Value) => {
        settle();
        resolve(value);
      };
      work(succeed, fail, (handler) => {
        handleAbort = handler;
      });
    });
    this.state = state;
    this.abortController = abortController;
  }

  get isPending(): boolean {
    return this.state.isPending;
  }

  abort(): void {
    this.abortController.abort();
  }
}
