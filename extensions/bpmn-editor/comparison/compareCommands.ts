/*
 * Collects the URIs of two diagrams and hands them to the command that compares them. One way
 * starts from a given file and asks for the other in a file dialog. The other way lists the
 * diagrams of the solution twice in the quick jump, and each entry carries everything chosen so
 * far in its arguments, so nothing is stored between the steps.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { getPathWithin } from '../../../workbench/files/getPathWithin';
import type { Halvek } from '../../../workbench/Halvek';

/** Belongs to the extension that compares diagrams; without it there is nothing to choose files for. */
const compareFiles = 'bpmnDiff.openDiffTwoFiles';
/**
 * The steps of the second way. Both get the list of files passed along, so the directory tree is
 * read once.
 */
const selectFileA = 'bpmnDiff.compareTwoFilesFromSolution.selectFileA';
const selectFileB = 'bpmnDiff.compareTwoFilesFromSolution.selectFileB';

export const compareCommands: CommandTable = {
  'std.solution.compareTo.bpmn': {
    // The order counts: the later checks use `uri!` and rely on the first one having ruled out a
    // missing URI.
    enabled: ({ commands, files }, uri?: string) =>
      Boolean(uri) && files.isLocalFilename(uri!) && files.getFileExtension(uri!) === '.bpmn' && commands.isRegistered(compareFiles),
    async run({ commands, dialog, files }, uri: string) {
      // No result from the dialog becomes an empty array, which leaves `path` undefined, and
      // nothing is compared.
      const [path] =
        (await dialog.showOpenFile({
          defaultPath: files.getLocalDirectory(uri),
          properties: ['openFile'],
          message: 'Select BPMN for comparison',
          filters: [{ name: 'BPMN', extensions: ['bpmn'] }],
        })) ?? [];
      // The dialog gives a filename, while the command gets two URIs, hence the conversion. The
      // file the user started from stays first.
      if (path) await commands.executeCommand(compareFiles, [uri, files.getUriForFilename(path)]);
    },
  },
  'bpmnDiff.compareTwoFilesFromSolution': {
    search: ['Diff: Compare two BPMNs from the current solution', 'Editor: Compare two BPMNs from the current solution'],
    // `run` reads the solution with `!` and depends on this null check.
    enabled: ({ commands, solution }) => solution.getSolution() !== null && commands.isRegistered(compareFiles),
    async run({ commands, files, solution }) {
      // Only the directory of the first project is searched.
      const { baseUri } = solution.getSolution()!.projects[0]!;
      const uris = await files.getAllFileUrisInDirectoryTree(baseUri);
      commands.executeCommand(selectFileA, [baseUri, uris.filter((uri) => uri.endsWith('.bpmn'))]);
    },
  },
  [selectFileA]: {
    // Picking a.bpmn runs the second step with [baseUri, uris, a.bpmn], which become its
    // parameters in that order. The list is passed on whole, so the first file is offered again.
    run: (halvek, baseUri: string, uris: string[]) =>
      askForFile(halvek, 'Select first file ...', baseUri, uris, (uri) => [selectFileB, [baseUri, uris, uri]]),
  },
  [selectFileB]: {
    run: (halvek, baseUri: string, uris: string[], firstUri: string) =>
      askForFile(halvek, `Select file to compare against ${halvek.files.getFilename(firstUri)}...`, baseUri, uris, (uri) => [
        compareFiles,
        [firstUri, uri],
      ]),
  },
};

function askForFile(
  { files, quickJump }: Halvek,
  prompt: string,
  baseUri: string,
  uris: string[],
  getCommand: (uri: string) => [command: string, commandArgs: unknown[]],
): void {
  const entries = uris.map((uri) => {
    // Called for each file while the list is built, not on picking, so `getCommand` may only
    // describe the command and must not run anything.
    const [command, commandArgs] = getCommand(uri);
    // The path below the base tells files of the same name apart; orders/eu/a.bpmn reads as
    // "orders / eu / a.bpmn". Both kinds of slash are replaced.
    const sublabel = getPathWithin(baseUri, uri)!.replace(/[/\\]/g, ' / ');
    return { type: 'command' as const, label: files.getFilename(uri), sublabel, icon: 'bpmn/editor-tab/bpmn', command, commandArgs };
  });
  quickJump.show({ prompt, entries });
}
