/*
 * Sets up everything around engines when the extension loads: settings, icons, the connections
 * pane, the lists, the authority document type and the menus. It also closes an engine's documents
 * once the user disconnects it.
 */
import type { Halvek } from '../../workbench/Halvek';
import { extractEngineUrlFromDocumentUrl } from '../engine-core/shared/documentUris';
import { AuthorityDocumentModel } from './authority/AuthorityDocumentModel';
import { AuthorityRenderer } from './authority/AuthorityRenderer';
import { registerConnectionsPane } from './connections/registerConnectionsPane';
import { icons } from './icons';
import { registerEngineLists } from './lists/registerEngineLists';
import { registerMenus } from './menus';
import { defaultSettings } from './settings';

export function onLoad(halvek: Halvek): void {
  // Defaults come first because later steps register code that reads these settings, such as the
  // placement of the pane.
  halvek.settings.registerDefaults(defaultSettings);
  halvek.icons.registerIcons(icons);
  registerConnectionsPane(halvek);
  registerEngineLists(halvek);
  halvek.editors.registerDocumentType('authority', {
    uriMatch: /^authority:\/\//,
    modelKey: 'AuthorityDocumentModel',
    modelConstructor: AuthorityDocumentModel,
    rendererKey: 'AuthorityRenderer',
    rendererConstructor: AuthorityRenderer,
    icon: 'tolvaneBrowser/document-type/authority',
  });
  halvek.engines.on('EVENT_ENGINE_DISCONNECTED_MANUALLY', ({ url }) => closeDocumentsOfEngine(halvek, url));
  registerMenus(halvek);
}

/**
 * Goes by the `?engineUrl=` in the document's URI. Authority and low-code pages do not carry it
 * and stay open. The closings are started without waiting for one another.
 */
function closeDocumentsOfEngine({ editors }: Halvek, engineUrl: string): void {
  for (const editorDocument of editors.getOpenEditorDocuments()) {
    const isOfEngine = editorDocument.uri.includes('?engineUrl=') && extractEngineUrlFromDocumentUrl(editorDocument.uri) === engineUrl;
    if (isOfEngine) void editors.closeEditorDocument(editorDocument);
  }
}
