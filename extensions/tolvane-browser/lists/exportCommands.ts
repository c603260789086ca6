/*
 * Derives the export commands of a list from its `exports` entry. CSV goes through `writeCsv`,
 * while JSON writes the rows as they are, without regard to columns. Both need an engine that is
 * online and at least one row.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { isEngineOnline } from '../../engine-core/shared/isEngineOnline';
import { createExportCommands, csvFile, jsonFile } from '../../std/shared/createExportCommands';
import { type EngineList, getListDocumentType } from './EngineList';
import type { EngineListModel } from './EngineListModel';
import { writeCsv } from './writeCsv';

/** Writes all rows of the list, the folded ones too. */
export function createListExportCommands(list: EngineList): CommandTable {
  const canExport = (halvek: Halvek, model: EngineListModel) => isEngineOnline(halvek, model.engineUrl) && model.rows.length > 0;
  const commands = createExportCommands<EngineListModel>({
    documentType: getListDocumentType(list),
    dialogTitle: `Export ${list.exports.name} List as ...`,
    formats: {
      csv: { ...csvFile, write: writeCsv },
      json: { ...jsonFile, write: ({ rows }) => JSON.stringify(rows, null, 2) },
    },
    commandPrefix: `tolvaneBrowser.workbench.${list.exports.id}.exportTo`,
    // An engine named `Local` gives `Local_CyclicTimers` for the cyclic timers.
    getFileName: ({ engineName }, format) => `${engineName}_${list.exports.fileNames[format as 'csv' | 'json']}`,
    canExport,
  });
  // The command's own entry is spread last, so an `enabled` that it brings along wins over
  // `canExport`.
  return Object.fromEntries(Object.entries(commands).map(([name, row]) => [name, { enabled: canExport, ...row }]));
}
