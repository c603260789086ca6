/**
 * Wraps each function of a service so that a throw and a rejected promise both end in explain,
 * which throws a readable error with the same code and the original as its cause.
 */
type Method = (...args: unknown[]) => unknown;

/** The same service, whose failures say what is wrong with which file, for people: "Permission denied: /home/ada/a.txt". */
export function explainFailures<Service extends object>(service: Service): Service {
  const explainResult =
    (method: Method): Method =>
    (...args) => {
      try {
        const result = method(...args);
        return result instanceof Promise ? result.catch(explain) : result;
      } catch (error) {
        return explain(error as Error);
      }
    };
  return Object.fromEntries(Object.entries(service).map(([name, method]) => [name, explainResult(method)])) as Service;
}

function explain(error: NodeJS.ErrnoException): never {
  // "ENOENT: no such file or directory, stat 'a'" becomes "No such file or directory"; messages
  // without such a start are thrown on unchanged.
  const [, first, rest] = /^E[A-Z]+: (.)([^,]+)/.exec(error.message) ?? [];
  if (!first) throw error;
  const reason = first.toUpperCase() + rest;
  throw Object.assign(new Error(error.path ? `${reason}: ${error.path}` : reason, { cause: error }), { code: error.code });
}
