/*
 * Changes view settings by command; the handlers write to the settings and touch no diagram
 * themselves. The switches all come from `toggle`. The detail level takes a chain of three
 * commands: the one with a search text starts the second, which lists the levels in the quick
 * jump, and the chosen entry runs the third with its id.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { defaultSettings } from '../settings';
import { dataObjectDetailLevels } from '../shared/dataObjectDetailLevels';

/** What the canvas shows: each switch turns its setting round, and every open diagram follows. */
export const viewCommands: CommandTable = {
  'bpmn.editor.showUnsupportedElements': toggle('bpmn.showUnsupportedElements', [
    'Editor: Toggle Only Supported Elements',
    'Toggle Show All BPMN Elements',
    'Toggle BPMN Elements Supported by Tolvane Engine',
  ]),
  'bpmn.editor.showPreAndPostScriptMarkers': toggle('bpmn.showPreAndPostScriptMarkers', [
    'Editor: Toggle Show Pre- and Post- Script Markers',
    'Editor: Toggle display of Pre- and Post- Script Markers',
  ]),
  'bpmn.editor.showDocumentationMarker': toggle('bpmn.showDocumentationMarker', [
    'Editor: Toggle Show Documentation Marker',
    'Editor: Toggle display of Documentation Marker',
  ]),
  'bpmn.editor.showDataContractMarker': toggle('bpmn.showDataContractMarker', [
    'Editor: Toggle Show Data Contract Marker',
    'Editor: Toggle display of Data Contract Marker',
  ]),
  'bpmn.editor.toggleTaskSkippedMarker': toggle('bpmn.showTaskSkippedMarker', 'Editor: Toggle display of Task Skipped Marker'),
  'bpmn.editor.showDataObjectInitialValueMarker': toggle('bpmn.showDataObjectInitialValueMarker', [
    'Editor: Toggle Show Data Object Initial Value Marker',
    'Editor: Toggle display of Data Object Initial Value Marker',
  ]),
  'bpmn.editor.toggleShowGrid': toggle('bpmn.showGrid', 'Editor: Toggle Show BPMN Grid'),
  'bpmn.editor.toggleShowInternalCustomProperties': toggle(
    'bpmn.showInternalCustomProperties',
    'Editor: Toggle Show internal custom properties',
  ),
  'bpmn.editor.showMultipleOutgoingSequenceFlowsMarkers': toggle('bpmn.showMultipleOutgoingSequenceFlowsMarkers', [
    'Editor: Toggle Show Multiple Outgoing Sequence Flows Markers',
    'Editor: Toggle display of multiple outgoing Sequence Flows Markers',
  ]),
  'bpmn.editor.startSettingDataObjectDetailLevel': {
    search: 'Editor: Set Data Object Detail Level',
    // Only this step of the chain has a search text. The other two are reached by their command
    // ids.
    run: ({ commands }) => commands.executeCommand('bpmn.editor.showDataObjectDetailLevels'),
  },
  'bpmn.editor.showDataObjectDetailLevels': {
    // Returns once the list is shown; the setting changes only when an entry is picked. The single
    // item of `commandArgs` arrives as `level` in the command below.
    run({ quickJump }) {
      quickJump.show({
        prompt: 'Editor: Set Data Object Detail Level ...',
        entries: dataObjectDetailLevels.map(({ id, label }) => ({
          type: 'command',
          label,
          command: 'bpmn.editor.setDataObjectDetailLevel',
          commandArgs: [id],
        })),
      });
    },
  },
  'bpmn.editor.setDataObjectDetailLevel': {
    // Stores the level as given, so a caller that skips the list has to pass an id from
    // `dataObjectDetailLevels`.
    run: ({ settings }, level: string) => settings.set('bpmn.dataObjectDetailLevel', level),
  },
};

/**
 * Typing the key by the default settings makes a misspelt setting name a compile error.
 */
function toggle(setting: keyof typeof defaultSettings, search: string[] | string): CommandTable[string] {
  // The value is read when the command runs and not when the table is built, so a change made
  // elsewhere in the meantime is respected: true becomes false, and false or an unset value
  // becomes true.
  return { search, run: ({ settings }) => settings.set(setting, !settings.get(setting)) };
}
