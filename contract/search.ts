export interface SearchQuery {
  phrase: string;
  isCaseSensitive: boolean;
  isWholeWordOnly: boolean;
  /** Only these documents; an empty list stands for all. */
  includedUris: string[];
}

/** The rest is up to the indexer of the document's type. */
export interface SearchResult {
  uri: string;
  documentType: string;
  label?: string;
  type?: string;
  icon?: string;
  /** From 0, a perfect match, to 1. */
  score?: number;
  /** The text that was found, where the label doesn't show it. */
  excerpt?: string;
  metadata?: Record<string, unknown>;
  [field: string]: unknown;
}

/** A named element of a document; the rest is up to the indexer of the document's type. */
export interface SymbolRecord {
  uri: string;
  documentType: string;
  id?: string;
  name?: string;
  type?: string;
  metadata?: Record<string, unknown>;
  [field: string]: unknown;
}

/**
 * Every field that is given must have the value, or one of a list of values, in the symbol as well; null stands for a symbol without the
 * field. An empty filter gives all symbols.
 */
export interface SymbolFilter {
  /** Only symbols of these documents. */
  uris?: string[] | null;
  metadata?: Record<string, unknown>;
  [field: string]: unknown;
}
