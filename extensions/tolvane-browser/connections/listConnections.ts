/*
 * Turns the engine service's installations into tree entries, in the order the service gives them.
 * An engine that is online gets its pages as children, an offline one is a single red entry. Pages
 * are built from the inside out: a page without a registered document type yields an empty list,
 * and a group whose list stays empty vanishes with it. The entries' metadata carries what clicks
 * need later.
 */
import type { TolvaneEntry } from '../../../workbench/engines/EngineInfo';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import { isEngineOnline } from '../../engine-core/shared/isEngineOnline';
import { cyclicTimersList } from '../lists/cyclic-timers/cyclicTimersList';
import { getListUri } from '../lists/EngineList';
import { processInstanceList } from '../lists/process-instances/processInstanceList';
import { processModelList } from '../lists/process-models/processModelList';
import { engineMenuId } from '../menus';

/** The installations with what can be opened of them. The URI of the document lies in an entry's metadata. */
export function listConnections(halvek: Halvek): TreeEntry[] {
  return halvek.engines
    .getTolvanes()
    .map((tolvane) => (isEngineOnline(halvek, tolvane.engineUrl) ? createOnlineEntry(halvek, tolvane) : createOfflineEntry(tolvane)));
}

/**
 * Uses the same `pathId` as the online entry, the engine's URL, so both stand for the same place
 * in the tree when the connection changes.
 */
function createOfflineEntry({ engineUrl, name }: TolvaneEntry): TreeEntry {
  return {
    type: 'file',
    label: name,
    labelIcon: 'tolvaneBrowser/tree/engine-unreachable',
    labelTooltip: engineUrl,
    menuId: engineMenuId,
    pathId: engineUrl,
    expanded: true, // as it is to appear when the engine comes back
    metadata: { engineUrl },
    styles: { badgeColor: 'red', labelColor: 'red', subLabelColor: 'red', shrinking: true },
    badges: [{ type: 'character', character: 'OFF' }],
  };
}

function createOnlineEntry({ editors, engines }: Halvek, { engineUrl, name, authorityUrl, lowcodeUrls }: TolvaneEntry): TreeEntry {
  // An address given with the installation wins; otherwise the engine service is asked. Without
  // either there is no authority page.
  const authority = authorityUrl || engines.getAuthority(engineUrl);
  // `metadata` stands after `...more` and merges it in. The other way round, a page's `{ uri }`
  // would replace `engineUrl` and `displayName` instead of joining them.
  const entry = (label: string, labelIcon: string, pathId: string, more: Partial<TreeEntry> = {}): TreeEntry => ({
    type: 'file',
    label,
    labelIcon,
    pathId,
    ...more,
    metadata: { engineUrl, displayName: name, ...more.metadata },
  });
  /** Nothing as long as nobody can show such documents. */
  const page = (label: string, icon: string, pathId: string, uri: string): TreeEntry[] =>
    editors.hasDocumentTypeDefinitionForUri(uri) ? [entry(label, icon, pathId, { metadata: { uri } })] : [];
  // Relies on `page` returning a list: spreading empty lists leaves `entries` empty, and the group
  // is dropped.
  const group = (label: string, icon: string, pathId: string, labelTooltip: string, entries: TreeEntry[]): TreeEntry[] =>
    entries.length > 0 ? [entry(label, icon, pathId, { labelTooltip, expanded: true, entries })] : [];

  const lowCode = (url: string) => `lowcode://editor?url=${encodeURIComponent(url)}`;
  // The braces cover the two icons registered as `engine-closed` and `engine-open`.
  return entry(name, 'tolvaneBrowser/tree/engine-{closed:open}', engineUrl, {
    labelTooltip: engineUrl,
    menuId: engineMenuId,
    expanded: true,
    entries: [
      ...group('Engine', 'tolvaneBrowser/tree/engine-overview', `${engineUrl}/engine`, engineUrl, [
        ...page('Process Models', 'fal fa-folders', `${engineUrl}/models`, getListUri(processModelList, engineUrl)),
        ...page('Process Instances', 'far fa-list', `${engineUrl}/instances`, getListUri(processInstanceList, engineUrl)),
        ...page('Cyclic Timers', 'far fa-history fa-flip-horizontal', `${engineUrl}/cronjobs`, getListUri(cyclicTimersList, engineUrl)),
      ]),
      ...(lowcodeUrls ?? []).flatMap((url, index) => {
        // The index keeps the paths apart when an engine has several such addresses. It also means
        // that an entry's path depends on its position in the list.
        const pathId = `${engineUrl}/lowcode/${index}`;
        // Two addresses are labelled "LowCode (1)" and "LowCode (2)", while their paths end in 0
        // and 1. A single one goes without a number.
        const label = lowcodeUrls.length > 1 ? `LowCode (${index + 1})` : 'LowCode';
        return group(label, 'lowcode/editor', pathId, url, [
          ...page('Editor', 'fal fa-pencil-ruler', `${pathId}/editor`, lowCode(url)),
          ...page('Dashboard', 'fal fa-tachometer-alt', `${pathId}/dashboard`, lowCode(`${url}/dashboard`)),
        ]);
      }),
      ...(authority
        ? page('Authority', 'tolvaneBrowser/tree/authority', `${engineUrl}/authority`, `authority://${encodeURIComponent(authority)}`)
        : []),
    ],
  });
}
