/*
 * Decides from the uri alone whether a document may open. One without an engine address always
 * may; otherwise the engine must be both listed and online, or the error names its address.
 */
import type { Halvek } from '../../../workbench/Halvek';
import { extractEngineUrlFromDocumentUrl } from './documentUris';

/** The open check of all documents that show what an engine holds. */
export function canOpenEngineDocument({ engines }: Halvek, uri: string): { documentCanBeOpened: boolean; error?: string } {
  const engineUrl = extractEngineUrlFromDocumentUrl(uri);
  if (!engineUrl) return { documentCanBeOpened: true };
  if (engines.getTolvaneForEngine(engineUrl) && engines.isCurrentlyOnline(engineUrl)) return { documentCanBeOpened: true };
  return { documentCanBeOpened: false, error: `Cannot open document: Engine at ${engineUrl} is not connected or unreachable.` };
}
