/** The query of an engine document's URI. */
export function getParametersFromDocumentUrl(uri: string): Record<string, string> {
  const [, query = ''] = /\?(.*)/s.exec(uri) ?? [];
  const pairs = query.split('&').map((pair) => /^([^=]+)=?(.*)$/s.exec(pair));
  return Object.fromEntries(pairs.flatMap((pair) => (pair ? [[pair[1], decodeURIComponent(pair[2]!)]] : [])));
}

/** Nothing for a document that belongs to no engine. */
export function extractEngineUrlFromDocumentUrl(uri: string): string | undefined {
  return getParametersFromDocumentUrl(uri).engineUrl;
}
