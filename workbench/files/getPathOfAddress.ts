/** The local path that an address means, as addresses are written elsewhere: with "%20", and with a slash before the drive. */
export function getPathOfAddress({ pathname }: URL): string {
  const path = decodePath(pathname);
  return /^\/[a-z]:/i.test(path) ? path.slice(1).replaceAll('/', '\\') : path;
}

export function decodePath(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text; // a percent sign of its own
  }
}
