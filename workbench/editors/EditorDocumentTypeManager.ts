/*
 * Keeps the registered document types under their keys and finds the one for a key or a URI; when
 * several patterns match, the type registered first wins, because the map keeps insertion order.
 */
import type { DocumentTypeDefinition, RegisteredDocumentType } from './EditorDocument';

export class EditorDocumentTypeManager {
  private readonly types = new Map<string, RegisteredDocumentType>();

  register(documentType: string, definition: DocumentTypeDefinition): void {
    if (this.types.has(documentType)) throw new Error(`There is already a editor document type registered with this key: ${documentType}`);
    // The key comes after the spread, so it replaces a `documentType` that the definition may
    // carry itself.
    this.types.set(documentType, { ...definition, documentType });
  }

  getById(documentType: string): RegisteredDocumentType {
    const type = this.types.get(documentType);
    if (!type) throw new Error(`Could not find an editor document type with this key: ${documentType}`);
    return type;
  }

  getByUri(uri: string): RegisteredDocumentType {
    const type = this.getByUriOrNull(uri);
    if (!type) throw new Error(`Could not find an editor document type for uri: ${uri}`);
    return type;
  }

  /**
   * A pattern without an anchor also matches in the middle of the URI.
   */
  getByUriOrNull(uri: string): RegisteredDocumentType | null {
    // `search` starts at the beginning also for a pattern with the flag "g"
    return [...this.types.values()].find(({ uriMatch }) => uri.search(uriMatch) >= 0) ?? null;
  }

  hasTypeForUri(uri: string): boolean {
    return this.getByUriOrNull(uri) !== null;
  }
}
