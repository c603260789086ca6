/** A path that begins with "/" belongs to a system on which "\\" is a letter like any other. */
export function splitFileUri(uri: string): { directory: string; name: string } {
  const path = uri.replace(/^file:\/\//, '');
  const end = Math.max(path.lastIndexOf('/'), path.startsWith('/') ? -1 : path.lastIndexOf('\\'));
  return { directory: path.slice(0, Math.max(end, 0)), name: path.slice(end + 1) };
}
