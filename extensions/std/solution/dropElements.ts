/*
 * Handles what is dropped on a folder: elements of the solution are moved, files from another
 * program are copied. Both ways look up which names are taken and ask before anything is replaced.
 * A move sends the replaced elements to the trash and then renames the dropped ones into place,
 * whereas a copy writes straight into the folder and goes down into subfolders. Afterwards the
 * last element that arrived is selected.
 */
import { isWithin } from '../../../workbench/files/getPathWithin';
import type { Halvek } from '../../../workbench/Halvek';
import { askAboutElements, assertExists, deleteElements, getOutermost } from './elements';
import { moveElements } from './moveElements';
import { selectInSolutionTree } from './solutionTree';

/** Moves elements of the solution that were dropped on a folder. */
export async function moveDroppedElements(halvek: Halvek, uris: string[], targetUri: string): Promise<void> {
  const { files } = halvek;
  const directory = files.getLocalFilenameForUri(targetUri);
  // What already lies in the folder, and the folder itself, is left out. Otherwise an element
  // would count as taken by itself and be deleted before its move.
  const elements = getOutermost(uris).filter((uri) => uri !== targetUri && files.getContainingDirectory(uri) !== directory);
  // Dropping `/s/a` on `/s/a/b` ends here, before anything has changed.
  const parent = elements.find((uri) => isWithin(targetUri, uri));
  if (parent) throw new Error(`Cannot move '${files.getLocalBasename(parent)}' into itself`);

  const names = await findTakenNames(
    halvek,
    elements.map((uri) => files.getLocalBasename(uri)),
    directory,
  );
  const taken = names.map((name) => files.getUriForFilename(files.joinPaths(directory, name)));
  // Moving `/s/x/x` to `/s` would replace `/s/x`, which holds the moved element. Deleting the old
  // one would take the new one along.
  const holder = taken.find((uri) => elements.some((element) => isWithin(element, uri)));
  if (holder) throw new Error(`Cannot replace '${files.getLocalBasename(holder)}' with something that lies in it`);
  if (elements.length === 0) return;
  const list = elements.map((uri) => files.getLocalBasename(uri));
  const question = `Do you want to move to "${files.getLocalBasename(targetUri)}":`;
  const rows = list.map((name) => (names.includes(name) ? `${name} (replaces the one that is there)` : name));
  if (!(await askAboutElements(halvek, question, rows))) return;
  if (!(await halvek.editors.freeAddresses(taken))) return; // first: what was saved now would go to the trash at once
  // The places must be empty before the move, which does not look for taken names. False means
  // that the user keeps an open document, and then nothing is moved.
  if (taken.length > 0 && !(await deleteElements(halvek, taken))) return;

  const movedUri = await moveElements(halvek, elements, directory);
  if (movedUri) await selectInSolutionTree(halvek, movedUri);
}

/** A picture from a web page is a file that lies nowhere. */
export type DroppedFile = File | FileSystemEntry;

/** Copies what was dropped from another program. Files of the same name are written over, the others in a folder stay. */
export async function copyDroppedFiles(halvek: Halvek, entries: DroppedFile[], targetUri: string): Promise<void> {
  const { files, solution } = halvek;
  await assertExists(halvek, targetUri);
  const directory = files.getLocalFilenameForUri(targetUri);
  const names = await findTakenNames(
    halvek,
    entries.map(({ name }) => name),
    directory,
  );
  // One question covers all taken names and comes before the first write, so a "No" leaves the
  // folder untouched.
  if (names.length > 0 && !(await askToReplace(halvek, names))) return;

  let copyUri = '';
  // One after the other; the URI of the last entry is the one that is reported and selected.
  for (const entry of entries) copyUri = await copy(halvek, entry, directory);
  await solution.onElementAdded(copyUri);
  await selectInSolutionTree(halvek, copyUri);
}

const askToReplace = (halvek: Halvek, names: string[]) => askAboutElements(halvek, 'Do you want to replace:', names);

async function findTakenNames({ files }: Halvek, names: string[], directory: string): Promise<string[]> {
  // `Promise.all` keeps the order of the names, so the index below finds the answer for each name.
  const areTaken = await Promise.all(names.map((name) => files.doesFileOrDirectoryExist(files.joinPaths(directory, name))));
  return names.filter((_, index) => areTaken[index]);
}

/**
 * Answers the URI of the entry itself, not of its children. A folder `img` with `a.png` dropped on
 * `/s` creates `/s/img`, then writes `/s/img/a.png`, and answers with the URI of `/s/img`.
 */
async function copy(halvek: Halvek, entry: DroppedFile, directory: string): Promise<string> {
  const { files } = halvek;
  const path = files.joinPaths(directory, entry.name);
  const uri = files.getUriForFilename(path);
  // A `File` has no `isDirectory`, so the property is looked for before it is read.
  if ('isDirectory' in entry && entry.isDirectory) {
    await files.createDirectory(uri);
    for (const child of await readDirectory(entry as FileSystemDirectoryEntry)) await copy(halvek, child, path);
  } else {
    const file = entry instanceof File ? entry : await readFile(entry as FileSystemFileEntry);
    // Bytes rather than text, since decoding would damage pictures and other binary files.
    if (!(await files.save(uri, new Uint8Array(await file.arrayBuffer())))) throw new Error(`Could not create file at URI: ${uri}`);
  }
  return uri;
}

const readFile = (entry: FileSystemFileEntry) => new Promise<File>((resolve, reject) => entry.file(resolve, reject));

/** The browser hands out the entries in portions, until one is empty. */
async function readDirectory(directory: FileSystemDirectoryEntry): Promise<FileSystemEntry[]> {
  // One reader serves for all portions, as a new one would start from the first entry again.
  // Portions of 100, 100 and 50 entries take a fourth, empty one to end the loop.
  const reader = directory.createReader();
  const entries: FileSystemEntry[] = [];
  for (;;) {
    const portion = await new Promise<FileSystemEntry[]>((resolve, reject) => reader.readEntries(resolve, reject));
    if (portion.length === 0) return entries;
    entries.push(...portion);
  }
}
