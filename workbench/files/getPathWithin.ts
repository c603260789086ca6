/** The way from a folder to what lies in it: '' for the folder itself, null for anything else. */
export function getPathWithin(folderUri: string, uri: string): string | null {
  const folder = folderUri.replace(/[/\\]$/, ''); // the address of a whole disk ends with a separator
  if (!uri.startsWith(folder)) return null;
  const rest = uri.slice(folder.length);
  if (rest === '') return rest;
  return /^[/\\]/.test(rest) ? rest.slice(1) : null;
}

/** Whether it is the element itself or lies in it. */
export const isWithin = (uri: string, elementUri: string): boolean => getPathWithin(elementUri, uri) !== null;
