import { Tree } from '../../../components/tree/Tree';
import { useEvent } from '../../../components/useEvent';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeEntryMetadata } from '../../../workbench/tree/TreeEntry';
import { listConnections } from './listConnections';

/** The engine installations as a tree. */
export function TolvaneBrowser({ quarrow }: { quarrow: Halvek }) {
  const { commands, engines, icons } = quarrow;
  useEvent(engines, 'EVENT_TOLVANES_UPDATED');
  useEvent(engines, 'EVENT_ENGINE_CONNECTION_CONNECTED');
  useEvent(engines, 'EVENT_ENGINE_RECONNECTED');
  useEvent(engines, 'EVENT_ENGINE_CONNECTION_LOST');
  const entries = listConnections(quarrow);
  if (entries.length === 0) return <p className="text-center py-4">Waiting for Tolvanes from Pimsel...</p>;
  const runForPage = (command: string) => (metadata?: TreeEntryMetadata) => {
    if (metadata?.uri) commands.executeCommand(command, [metadata.uri]);
  };
  return (
    <Tree
      quarrow={quarrow}
      viewMediatorId="dornelTolvaneBrowser"
      iconComponent={icons.getComponent()}
      entries={entries}
      onClick={runForPage('std.editor.focusOrOpenDocument')}
      onDoubleClick={runForPage('std.editor.persistTemporaryTabIfExists')}
    />
  );
}
