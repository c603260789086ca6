/*
 * Finds the handler for a method and a path. The patterns are built once from the client's own
 * paths, when the module is loaded, and then tried in order for each request.
 */
import { EngineRestApiSettings } from '../../../engine-client/http/EngineRestApiSettings';
import { type ApiRequest, type Routes, routes } from './routes';

interface FoundRoute {
  /** The client's name for the route. */
  name: keyof Routes;
  answer: (request: ApiRequest) => unknown;
  ids: ApiRequest['ids'];
}

const placeholders = Object.entries(EngineRestApiSettings.params);

/** Every route as a pattern; those without placeholders first, for "/process_instances/query" would fit others too. */
const patterns = Object.entries(routes)
  .map(([name, [method, answer]]) => {
    const path = `/${EngineRestApiSettings.baseRoute}/v1${EngineRestApiSettings.paths[name as keyof Routes]}`;
    // With a parameter "a" whose text is ":b", the path "/x/:b" becomes "/x/(?<a>[^/]+)", so the
    // match gives the id under the name "a". Each placeholder needs such a parameter, or loading
    // fails.
    const pattern = path.replace(/\/$/, '').replace(/:\w+/g, (placeholder) => {
      const [id] = placeholders.find(([, text]) => text === placeholder)!;
      return `(?<${id}>[^/]+)`;
    });
    return { name: name as keyof Routes, method, answer, pattern: new RegExp(`^${pattern}/?$`), isFixed: pattern === path };
  })
  .sort((a, b) => Number(b.isFixed) - Number(a.isFixed));

export function findRoute(method: string | undefined, path: string): FoundRoute | null {
  for (const { name, answer, ...route } of patterns) {
    const match = route.method === method && route.pattern.exec(path);
    if (!match) continue;
    // Decoded only after the match, so "a%2Fb" counts as one id and becomes "a/b".
    const ids = Object.entries(match.groups ?? {}).map(([id, text]) => [id, decodeURIComponent(text)]);
    return { name, answer, ids: Object.fromEntries(ids) };
  }
  return null;
}
