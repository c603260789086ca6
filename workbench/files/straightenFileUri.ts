/** A file has one address, whatever way through other folders somebody writes: "/a//b/../c" is "/a/c". */
export function straightenFileUri(uri: string): string {
  const [, disk = '', path] = /^file:\/\/([a-z]:|\\\\[^\\]+\\[^\\]+)?([/\\].*)$/is.exec(uri) ?? [];
  if (path === undefined) return uri;
  const [separator, separators] = disk ? ['\\', /[/\\]/] : ['/', '/'];
  const names: string[] = [];
  for (const name of path.split(separators)) {
    if (name === '..') names.pop();
    else if (name !== '' && name !== '.') names.push(name);
  }
  return `file://${disk}${separator}${names.join(separator)}`;
}
