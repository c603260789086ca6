import { runInNewContext } from 'node:vm';

/** How long one script may run; it holds up the whole engine meanwhile. */
const timeout = 1000;

/** The value of an expression, such as a condition or a payload. Scripts see the variables and nothing else of the engine. */
export function evaluate(expression: string, variables: object): unknown {
  return run(`return (${expression.trim().replace(/;$/, '')}\n);`, variables);
}

/** What a script returns. One without a return statement gets one put in front. */
export function runScript(script: string, variables: object): unknown {
  return run(/\breturn\b/.test(script) ? script : `return ${script.trim()}`, variables);
}

/** A text with every expression between "${" and "}" replaced by its value. */
export function interpolate(text: string, variables: object, write = writeValue): string {
  return text.replace(/\$\{((?:[^{}]|\{[^{}]*\})*)\}/g, (_, expression: string) => write(evaluate(expression, variables)));
}

const writeValue = (value: unknown): string => (typeof value === 'object' ? JSON.stringify(value) : String(value));

/**
 * Only texts cross the border to the script's own context: the variables go in and the result comes out as JSON, so that a script can't
 * change what the engine keeps. What is handed in is frozen: a script builds new objects from it.
 */
function run(body: string, variables: object): unknown {
  const code = `
    const freeze = (value) => {
      if (typeof value === 'object' && value !== null) Object.values(Object.freeze(value)).forEach(freeze);
      return value;
    };
    let answer;
    try {
      const script = ({ ${Object.keys(variables).join(', ')} }) => {
        ${body}
      };
      answer = { value: script(freeze(JSON.parse(input))) };
    } catch (error) {
      answer = { error: { name: error?.name, code: error?.code, message: String(error?.message ?? error) } };
    }
    JSON.stringify(answer);`;
  const answer = JSON.parse(runInNewContext(code, { input: JSON.stringify(variables) }, { timeout })) as Answer;
  if (answer.error) throw Object.assign(new Error(answer.error.message), answer.error);
  return answer.value;
}

interface Answer {
  value?: unknown;
  error?: { name?: string; code?: string; message: string };
}
