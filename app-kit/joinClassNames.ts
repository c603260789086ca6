/** Leaves out what is no text or empty. */
export const joinClassNames = (...names: unknown[]): string => names.filter((name) => typeof name === 'string' && name !== '').join(' ');
