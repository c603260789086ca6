import { assertNotNull } from '../../../base/assertNotNull';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { isEngineOnline } from '../../engine-core/shared/isEngineOnline';
import { type EngineList, getListDocumentType } from './EngineList';
import type { EngineListModel } from './EngineListModel';
import { writeCsv } from './writeCsv';

interface Format {
  label: string;
  sublabel: string;
  icon: string;
  fileKind: string;
  write(model: EngineListModel): string;
}

const formats: Record<'csv' | 'json', Format> = {
  csv: {
    label: 'CSV',
    sublabel: 'For use with Excel',
    icon: 'fad fa-file-spreadsheet icon-spreadsheet',
    fileKind: 'Excel Files (*.csv)',
    write: writeCsv,
  },
  json: {
    label: 'JSON',
    sublabel: 'Raw JSON data',
    icon: 'fad fa-brackets-curly',
    fileKind: 'JSON Files (*.json)',
    write: ({ rows }) => JSON.stringify(rows, null, 2),
  },
};

type FormatName = keyof typeof formats;

interface LastExport {
  targetFileUri: string;
  format: FormatName;
}

/** Writes all rows of the list, the folded ones too. */
export function createExportCommands(list: EngineList): CommandTable {
  const documentType = getListDocumentType(list);
  const canExport = (halvek: Halvek, model: EngineListModel) => isEngineOnline(halvek, model.engineUrl) && model.rows.length > 0;
  const getCommand = (format: FormatName) => `tolvaneBrowser.workbench.${list.exports.id}.exportTo${format === 'csv' ? 'Csv' : 'Json'}`;
  const exportTo = (format: FormatName): CommandTable[string] => ({
    enabled: canExport,
    run: (halvek, model: EngineListModel) => exportToChosenFile(halvek, model, format),
  });
  return {
    [`std.editor.showExportDialog.${documentType}`]: {
      enabled: (halvek, model?: EngineListModel) => !model || canExport(halvek, model),
      async run(halvek, model?: EngineListModel) {
        const exported = model ?? (await getFocusedList(halvek));
        const { wasCancelled, response } = await halvek.dialog.open({
          title: `Export ${list.exports.name} List as ...`,
          content: Object.entries(formats).map(([response, { label, sublabel, icon }]) => ({
            type: 'response_link',
            label,
            sublabel,
            icon,
            response,
          })),
          actions: [],
        });
        if (wasCancelled) return;
        if (!response || !Object.hasOwn(formats, response)) throw new Error(`Invalid export format: ${response}`);
        await halvek.commands.executeCommand(getCommand(response as FormatName), [exported]);
      },
    },
    [`std.editor.reexportFile.${documentType}`]: {
      enabled: (halvek) => findLastExport(halvek) !== null,
      async run(halvek) {
        const model = await getFocusedList(halvek);
        const { targetFileUri, format } = findLastExport(halvek)!;
        await save(halvek, targetFileUri, formats[format].write(model));
      },
    },
    [getCommand('csv')]: exportTo('csv'),
    [getCommand('json')]: exportTo('json'),
  };
}

async function exportToChosenFile(halvek: Halvek, model: EngineListModel, format: FormatName): Promise<void> {
  const { dialog, files } = halvek;
  const { fileKind, write } = formats[format];
  const path = await dialog.showSaveFile({
    // an address is no file name
    defaultPath: `${model.engineName.replaceAll(/[/\\:*?"<>|]+/g, '_')}_${model.list.exports.fileNames[format]}.${format}`,
    filters: [{ name: fileKind, extensions: [format] }],
  });
  if (!path?.trim()) return;
  const targetFileUri = files.getUriForFilename(path);
  await save(halvek, targetFileUri, write(model));
  const slot = getLastExports(halvek);
  slot.save({ ...slot.load<object>(), [model.getUri()]: { targetFileUri, format } });
}

async function save({ files }: Halvek, uri: string, text: string): Promise<void> {
  if (!(await files.save(uri, text))) throw new Error(`Could not export to ${files.getLocalFilenameForUri(uri)}`);
}

async function getFocusedList({ editors }: Halvek): Promise<EngineListModel> {
  const editorDocument = editors.getFocusedEditorDocument();
  assertNotNull(editorDocument, 'editorDocument');
  return (await editors.getEditorDocumentModel(editorDocument)) as EngineListModel;
}

/** Shared by all windows and all kinds of documents: the menu names the file. */
const getLastExports = (halvek: Halvek) => halvek.getLocalStorage('document-exports');

function findLastExport(halvek: Halvek): LastExport | null {
  const uri = halvek.editors.getFocusedEditorDocument()?.uri;
  return (uri && getLastExports(halvek).load<Record<string, LastExport>>()?.[uri]) || null;
}
