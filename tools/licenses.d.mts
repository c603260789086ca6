/**
 * Declares for TypeScript that the notices come as one string.
 */
export function gatherLicenses(): string;
