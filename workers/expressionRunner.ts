import type { ExpressionCall } from '../contract/expressions';

// The page may not make functions of texts. Here nothing of the window is in reach, and the window can end what does not end by itself.
addEventListener('message', ({ data }: MessageEvent<ExpressionCall>) => postMessage(run(data)));

/** The result as JSON; empty for none. */
function run({ body, scope }: ExpressionCall): string {
  const values: Record<string, unknown> = JSON.parse(scope);
  try {
    const expression = new Function(...Object.keys(values), body);
    return describe(expression.apply(values.token, Object.values(values)));
  } catch (error) {
    return JSON.stringify({ Error: error instanceof Error ? error.message : String(error) }, null, 2);
  }
}

function describe(result: unknown): string {
  if (result === undefined || result === null) return '';
  try {
    return JSON.stringify(result, null, 2) ?? String(result);
  } catch {
    return String(result); // holds itself, or a number that JSON does not know
  }
}
