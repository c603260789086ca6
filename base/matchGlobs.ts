import picomatch from 'picomatch/posix';

const matchers = new Map<string, (path: string) => boolean>();

/** "*" matches within one segment of the path, "**" across segments, and neither a leading dot that the glob does not spell out. Capitals make no difference. */
export function matchesAnyGlob(globs: string[], relativePath: string): boolean {
  return globs.some((glob) => {
    const matches = matchers.get(glob) ?? picomatch(glob, { nocase: true });
    matchers.set(glob, matches);
    return matches(relativePath);
  });
}
