/*
 * Draws the known engines and their pages as a tree, or a hint with a button when there are none.
 * It keeps no state: engine events cause a new rendering, and each rendering builds the entries
 * afresh from the engine service. Clicks become editor commands that get the URI from the entry's
 * metadata.
 */
import { Tree } from '../../../components/tree/Tree';
import { useEvent } from '../../../components/useEvent';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeEntryMetadata } from '../../../workbench/tree/TreeEntry';
import { listConnections } from './listConnections';

/** The engine installations as a tree. */
export function TolvaneBrowser({ quarrow }: { quarrow: Halvek }) {
  const { commands, engines, icons } = quarrow;
  // None of these calls uses a payload. `listConnections` reads the engines directly, so a kind of
  // change without its event here would leave the tree stale.
  useEvent(engines, 'EVENT_TOLVANES_UPDATED');
  useEvent(engines, 'EVENT_ENGINE_CONNECTION_CONNECTED');
  useEvent(engines, 'EVENT_ENGINE_RECONNECTED');
  useEvent(engines, 'EVENT_ENGINE_CONNECTION_LOST');
  useEvent(engines, 'EVENT_ENGINE_INFO_UPDATED');
  const entries = listConnections(quarrow);
  if (entries.length === 0) return <NoEngines quarrow={quarrow} />;
  // The outer call fixes the command, the inner one handles the click. Engines and groups carry no
  // `uri`, so clicking them opens nothing.
  const runForPage = (command: string) => (metadata?: TreeEntryMetadata) => {
    if (metadata?.uri) commands.executeCommand(command, [metadata.uri]);
  };
  return (
    <Tree
      quarrow={quarrow}
      viewMediatorId="dornelTolvaneBrowser"
      label="Engines"
      iconComponent={icons.getComponent()}
      entries={entries}
      onClick={runForPage('std.editor.focusOrOpenDocument')}
      onDoubleClick={runForPage('std.editor.persistTemporaryTabIfExists')}
    />
  );
}

function NoEngines({ quarrow }: { quarrow: Halvek }) {
  return (
    <div className="pane__content text-center py-4">
      <p>An engine on this computer appears by itself.</p>
      <button type="button" className="btn btn-secondary" onClick={quarrow.commands.getClickHandler()('tolvaneBrowser.addEngine')}>
        Add engine
      </button>
    </div>
  );
}
