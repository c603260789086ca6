/** Drives and servers have paths with backslashes. */
const getSeparator = (path: string) => (/^([a-z]:|\\\\)/i.test(path) ? '\\' : '/');

/** The absolute path of what somebody means who types `path` while `folder` is shown. */
export function resolvePath(path: string, folder: string, home: string): string {
  const expanded = path.replace(/^~(?=[/\\]|$)/, home);
  const full = /^([a-z]:|[/\\])/i.test(expanded) ? expanded : folder + getSeparator(folder) + expanded;
  const separator = getSeparator(full);
  const [first = '', ...others] = full.split(separator === '\\' ? /[/\\]/ : '/');
  const root = full.startsWith('\\\\') ? separator : first; // a server's name follows two separators
  const names: string[] = [];
  for (const name of others) {
    if (name === '..') names.pop();
    else if (name !== '.' && name !== '') names.push(name);
  }
  return root + separator + names.join(separator);
}

/** The path of a folder as one goes on typing behind it. */
export function openPath(folder: string): string {
  const separator = getSeparator(folder);
  return folder.endsWith(separator) ? folder : folder + separator;
}

/** Parts a path behind its last separator. */
export function splitPath(path: string, folder: string): { parent: string; name: string } {
  const end = Math.max(path.lastIndexOf('/'), getSeparator(folder) === '\\' ? path.lastIndexOf('\\') : -1) + 1;
  return { parent: path.slice(0, end), name: path.slice(end) };
}

/** "*" stands for all files. */
export const hasExtension = (name: string, extensions: string[]): boolean =>
  extensions.some((extension) => extension === '*' || (extension !== '' && name.toLowerCase().endsWith(`.${extension.toLowerCase()}`)));

/** A name without any extension takes the first of these. */
export function addExtension(name: string, [extension = '*']: string[]): string {
  return extension === '*' || /[^/\\]\.[^./\\]+$/.test(name) ? name : `${name}.${extension}`;
}
