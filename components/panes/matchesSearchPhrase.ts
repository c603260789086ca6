export interface SearchQuery {
  phrase?: string;
  isCaseSensitive?: boolean;
}

/** Whether the text contains what the user searches for in the document. */
export function matchesSearchPhrase(text: string | null | undefined, { phrase, isCaseSensitive }: SearchQuery): boolean {
  if (!phrase?.trim() || !text) return false;
  return isCaseSensitive ? text.includes(phrase) : text.toLowerCase().includes(phrase.toLowerCase());
}
