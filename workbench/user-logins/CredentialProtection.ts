/** Keeps credentials unreadable for whoever finds the files in which they are stored. */
export interface CredentialProtection {
  /** What is protected already comes back as it is. */
  protect(text: string): string;
  /** A text that was never protected comes back as it is; null when the key is gone. */
  reveal(text: string): string | null;
}

/** A page alone has no place for a key that its own storage doesn't have. */
export const noProtection: CredentialProtection = { protect: (text) => text, reveal: (text) => text };
