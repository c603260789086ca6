/*
 * Turns a description of export formats into the commands for one kind of document. The dialog
 * writes nothing itself: it passes the model to the command of the chosen format, which asks for a
 * path, writes the file and then remembers the target under the model's URI. The command that
 * exports again looks up this entry for the focused document and writes to the same place without
 * asking.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { DialogContentObject } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { findLastExport, rememberExport, writeExport } from './lastExports';

export interface ExportFormat<Model> {
  /** Offers the format in the dialog; otherwise there is only its command. */
  link?: { sublabel: string; icon: string };
  /** Stands in the dialog above the format and those after it. */
  section?: string;
  /** In the chooser of the file. */
  fileKind: string;
  write(model: Model, halvek: Halvek): Promise<string | Uint8Array> | string;
}

interface Exporter<Model> {
  documentType: string;
  dialogTitle: string;
  /** By the extensions of their files, in the order of the dialog. */
  formats: Record<string, ExportFormat<Model>>;
  /** Before the format, which is written with a capital. */
  commandPrefix: string;
  /** Without the extension. */
  getFileName(model: Model, format: string): string;
  canExport(halvek: Halvek, model: Model): boolean;
}

export const csvFile = {
  link: { sublabel: 'For use with Excel', icon: 'fad fa-file-spreadsheet icon-spreadsheet' },
  fileKind: 'Excel Files (*.csv)',
};
export const jsonFile = {
  link: { sublabel: 'Raw JSON data', icon: 'fad fa-brackets-curly' },
  fileKind: 'JSON Files (*.json)',
};

/** The dialog, a command for each format, and the one that writes the same file again. */
export function createExportCommands<Model extends { getUri(): string }>(exporter: Exporter<Model>): CommandTable {
  const { documentType, dialogTitle, formats, commandPrefix, getFileName, canExport } = exporter;
  // The dialog and the table both build the name here, so they agree on it. The prefix
  // `std.table.exportAs` and the format `csv` give `std.table.exportAsCsv`.
  const getCommand = (format: string) => `${commandPrefix}${format.charAt(0).toUpperCase()}${format.slice(1)}`;

  async function getFocusedModel({ editors }: Halvek): Promise<Model> {
    const editorDocument = editors.getFocusedEditorDocument();
    assertNotNull(editorDocument, 'editorDocument');
    return (await editors.getEditorDocumentModel(editorDocument)) as unknown as Model;
  }

  async function showDialog(halvek: Halvek, givenModel?: Model): Promise<void> {
    const model = givenModel ?? (await getFocusedModel(halvek));
    // A format with neither a link nor a section adds no row. One with only a section still adds
    // its heading.
    const content = Object.entries(formats).flatMap(([response, { link, section }]): DialogContentObject[] => [
      ...(section ? [{ type: 'section' as const, text: section }] : []),
      ...(link ? [{ type: 'response_link' as const, label: response.toUpperCase(), ...link, response }] : []),
    ]);
    const { response = '', wasCancelled } = await halvek.dialog.open({ title: dialogTitle, content, actions: [] });
    if (wasCancelled) return;
    // Own keys only, as a name such as `toString` would otherwise be found on the prototype.
    if (!Object.hasOwn(formats, response)) throw new Error(`Invalid export format: ${response}`);
    await halvek.commands.executeCommand(getCommand(response), [model]);
  }

  async function exportToChosenFile(halvek: Halvek, model: Model, format: string): Promise<void> {
    const { fileKind, write } = formats[format]!;
    // A run of forbidden signs becomes one underscore before the extension is added: `a//b` as
    // `csv` is offered as `a_b.csv`.
    const path = await halvek.dialog.showSaveFile({
      // names and addresses may have signs that mean folders
      defaultPath: `${getFileName(model, format).replaceAll(/[/\\:*?"<>|]+/g, '_')}.${format}`,
      filters: [{ name: fileKind, extensions: [format] }],
    });
    if (!path?.trim()) return;
    const targetFileUri = halvek.files.getUriForFilename(path);
    // The content is made before anything is written, and the target is remembered last. When
    // either step throws, the entry of the previous export stays.
    await writeExport(halvek, targetFileUri, await write(model, halvek));
    rememberExport(halvek, model.getUri(), { targetFileUri, format });
  }

  return {
    [`std.editor.showExportDialog.${documentType}`]: {
      // Without a model nothing is known about its content yet, so the command stays enabled.
      // `canExport` is asked just for a model that was passed in.
      enabled: (halvek, model?: Model) => !model || canExport(halvek, model),
      run: showDialog,
    },
    [`std.editor.reexportFile.${documentType}`]: {
      // `run` takes the entry for granted and would fail on null, so it depends on this check.
      enabled: (halvek) => findLastExport(halvek) !== null,
      async run(halvek) {
        const { format, targetFileUri } = findLastExport(halvek)!;
        // The format comes from local storage. Renaming a key of `formats` leaves remembered
        // entries pointing to a format that is not found here.
        await writeExport(halvek, targetFileUri, await formats[format]!.write(await getFocusedModel(halvek), halvek));
      },
    },
    ...Object.fromEntries(
      Object.keys(formats).map((format) => [
        getCommand(format),
        { run: (halvek: Halvek, model: Model) => exportToChosenFile(halvek, model, format) },
      ]),
    ),
  };
}
