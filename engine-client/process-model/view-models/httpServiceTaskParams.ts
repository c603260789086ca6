export interface HttpServiceTaskParams {
  url?: string;
  body?: string;
  contentType?: string;
  authorization?: string;
}

/** The request of an HTTP task. Older diagrams have it only in the property "params". */
export function getParamProperties(customProperties: Record<string, string | undefined>): HttpServiceTaskParams | null {
  const params = {
    url: customProperties['quarrow.paramUrl'],
    body: customProperties['quarrow.paramBody'],
    contentType: customProperties['quarrow.paramContentType'],
    authorization: customProperties['quarrow.paramAuthorization'],
  };
  if (Object.values(params).some((value) => value !== undefined)) return params;
  return readJsonParams(customProperties.params) ?? unreliableGetPropertiesFromParams(customProperties.params);
}

/** Reads `["<url>", <body>, {"headers": {…}}]`, the last two being optional. Null when the text is no such list. */
function readJsonParams(text = ''): HttpServiceTaskParams | null {
  const items = parseJson(text);
  if (!Array.isArray(items) || typeof items[0] !== 'string') return null;
  const headers = items.length > 1 ? items.at(-1)?.headers : undefined;
  const hasBody = items.length > (headers ? 2 : 1);
  // a body that is no text stays as it was written
  const writtenBody = text
    .trim()
    .replace(/^\[\s*"(?:[^"\\]|\\.)*"\s*,/, '')
    .replace(headers ? /^(.*),\s*\{\s*"headers".*$/s : /^(.*)\]$/s, '$1')
    .trim();
  const body = typeof items[1] === 'string' ? items[1] : writtenBody;
  return { url: items[0], body: hasBody ? body : undefined, ...readHeaders(headers) };
}

/** For a list that is no JSON, since its body holds expressions: the parts are cut out where they should begin. */
export function unreliableGetPropertiesFromParams(params: string | undefined): HttpServiceTaskParams | null {
  if (!params) return null;
  const text = params.trim();
  const headersStart = text.indexOf('{"headers"');
  const headers = headersStart < 0 ? undefined : parseJson(text.slice(headersStart).replace(/\]$/, ''))?.headers;
  const request = headersStart < 0 ? text : text.slice(0, headersStart);
  const comma = request.indexOf(',');
  return {
    url: (comma < 0 ? request : request.slice(0, comma)).replace('[', '').replace(/\]$/, '').replaceAll('"', '').trim(),
    body: comma < 0 ? undefined : cutBody(request.slice(comma)),
    ...readHeaders(headers),
  };
}

function cutBody(text: string): string {
  const body = text.trim().replace(/,$/, '').replace(/^,/, '').trim();
  if (body.startsWith('{') && body.endsWith('}')) return body;
  return body.replace(/\]$/, '').replace(/^"/, '').replace(/"$/, '');
}

const readHeaders = (headers: Record<string, string> | undefined) => ({
  contentType: headers?.['Content-Type'],
  authorization: headers?.Authorization,
});

function parseJson(text: string) {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
