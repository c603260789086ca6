/** One part of a document that has a tab of its own: an element's script, one value of a record. */
interface FragmentUri {
  type: string;
  parentUri: string;
  fragmentId: string;
  data: Record<string, string>;
}

export function isFragmentUri(uri: string | null | undefined): boolean {
  return uri?.startsWith('fragment+') ?? false;
}

export function buildFragmentUri(type: string, parentUri: string, fragmentId: string, data: Record<string, unknown> = {}): string {
  const pairs = Object.entries({ ...data, fragmentId }).map(
    ([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(`${value}`)}`,
  );
  // `escape`, not `encodeURIComponent`: stored layouts hold parents in this form
  return `fragment+${type}:${escape(parentUri)}#!${pairs.join('&')}`;
}

export function parseFragmentUri(uri: string | null | undefined): FragmentUri {
  if (!uri) throw new Error('Could not parse fragment from uri: null');
  const { 1: type, 2: parent = '' } = /^fragment\+([a-z0-9+.-]+):([^?#]*)/i.exec(uri) ?? [];
  if (!type) throw new Error(`Could not parse fragment from uri: ${uri}`);
  const start = uri.indexOf('#');
  const pairs = start < 0 ? '' : uri.slice(start).replace(/^#!/, '');
  const { fragmentId, ...data } = Object.fromEntries(new URLSearchParams(pairs));
  if (fragmentId === undefined) throw new Error(`Could not parse fragment/data from uri (fragmentId missing): ${uri}`);
  return { type: type.toLowerCase(), parentUri: unescape(parent), fragmentId, data };
}

/** The document that a fragment belongs to; null for every other document. */
export function findParentUri(uri: string): string | null {
  const [, parent] = /^fragment\+[^:]*:([^?#]*)/.exec(uri) ?? [];
  return parent === undefined ? null : unescape(parent);
}

/** The address of a document or fragment after `change`, which gives some another one: fragments follow their documents. */
export function followUri(uri: string, change: (uri: string) => string): string {
  const changed = change(uri);
  const parentUri = findParentUri(uri);
  if (changed !== uri || parentUri === null) return changed;
  const newParentUri = followUri(parentUri, change);
  if (newParentUri === parentUri) return uri;
  const { type, fragmentId, data } = parseFragmentUri(uri);
  return buildFragmentUri(type, newParentUri, fragmentId, data);
}
