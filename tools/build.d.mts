/**
 * Declares the exports of `build.mjs` for TypeScript; `stamp` may be omitted.
 */
export const root: string;
export function getSourceStamp(): string;
export function isBuilt(folder: string, stamp?: string): boolean;
