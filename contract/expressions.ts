/** What a window asks of the worker that tries expressions. */
export interface ExpressionCall {
  /** The body of a function. */
  body: string;
  /** The names that the expression can use, as JSON. The value of `token` is also its `this`. */
  scope: string;
}
