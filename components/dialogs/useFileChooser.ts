/*
 * Holds the state behind a file dialog and derives what is shown from it at each render. The typed
 * text is split into a folder part, which `useFolder` reads, and a name part, which narrows the
 * entries down to rows; rows and selection together give the chosen entries. Opening, submitting
 * and saving lead to another folder, to a question about replacing a file, to a problem text, or
 * through `choose` to the answer for the caller.
 */
import { useEffect, useMemo, useState } from 'react';
import type { DialogResult, FileDialogOptions, FileDialogType } from '../../workbench/dialogs/DialogOptions';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';
import type { Halvek } from '../../workbench/Halvek';
import { addExtension, hasExtension, openPath, resolvePath, splitPath } from './paths';
import { RecentFolders } from './RecentFolders';
import { type FolderEntry, useFolder } from './useFolder';

export type FileChooserOptions = FileDialogOptions & { type: FileDialogType };

/** Where the dialog stands: a path is typed relative to the folder that was opened last. */
interface Location {
  folder: string;
  text: string;
}

/** What a dialog for files shows, and what its controls do. */
export function useFileChooser(quarrow: Halvek, options: FileChooserOptions, respond: (result: DialogResult) => void) {
  const { files } = quarrow;
  const { type, properties = ['openFile', 'multiSelections'] } = options;
  const home = quarrow.env.homeDirectory ?? '/';
  const isSaving = type === 'save-file';
  const mayChooseFolders = type === 'open-directory' || properties.includes('openDirectory');

  const [recentFolders] = useState(() => new RecentFolders(quarrow));
  // Worked out once, as the dialog should not jump when the recent folders or the options change
  // later. The folder used last goes before that of the solution, and home is what remains.
  const [start] = useState(() => {
    const baseUri = quarrow.solution.getSolution()?.baseUri;
    const usualFolder = recentFolders.getAll()[0] ?? (baseUri ? files.getLocalFilenameForUri(baseUri) : home);
    return findStart(files, usualFolder, home, options.defaultPath);
  });
  const [location, setLocation] = useState<Location>({ folder: start.folder, text: openPath(start.folder) });
  const [name, setName] = useState(start.name);
  const [selection, setSelection] = useState<string[]>([]);
  const [filterIndex, setFilterIndex] = useState(0);
  const [showsHidden, setShowsHidden] = useState(false);
  const [problem, setProblem] = useState('');
  /** The file that is lost if the user agrees. */
  const [replacedPath, setReplacedPath] = useState<string | null>(null);

  // With "/a" opened and "../b/x" typed, the parent part "../b/" resolves to the folder "/b", and
  // "x" filters its entries.
  const typed = splitPath(location.text, location.folder);
  const folder = resolvePath(typed.parent, location.folder, home);
  const { path: readPath, entries, error } = useFolder(files, folder);
  // The entries may still be those of the folder before. Errors and emptiness are reported only
  // when the finished read belongs to the current folder.
  const isRead = readPath === folder;

  // The entry for all files is always appended, so index 0 exists even when the options bring no
  // filters.
  const filters = [...(type === 'open-directory' ? [] : (options.filters ?? [])), { name: 'All files', extensions: ['*'] }];
  const { extensions } = filters[filterIndex]!;
  // Joined to a string because the filters are built anew at each render: the memo below compares
  // "png,jpg" by value, whereas an array would differ every time.
  const fileKinds = type === 'open-directory' ? '' : extensions.join();
  // A typed leading dot brings up hidden entries without the toggle. Folders pass whatever the
  // filter says, and so does a file whose full name was typed.
  const rows = useMemo(
    () =>
      entries.filter(
        (entry) =>
          (showsHidden || typed.name.startsWith('.') || !entry.name.startsWith('.')) &&
          entry.name.toLowerCase().startsWith(typed.name.toLowerCase()) &&
          (entry.isFolder || entry.name === typed.name || hasExtension(entry.name, fileKinds.split(','))),
      ),
    [entries, showsHidden, typed.name, fileKinds],
  );
  // Only visible rows count, so a selected path that the filter now hides is not handed over.
  const selected = rows.filter(({ path }) => selection.includes(path));
  const isMatching = selected.length === 0 && typed.name !== ''; // what is being typed leads to the first match
  const chosen = isMatching ? rows.slice(0, 1) : selected;

  const moveTo = (next: Location, nextSelection: string[] = []) => {
    setLocation(next);
    setSelection(nextSelection);
    setProblem('');
  };
  const openFolder = (path: string, nextSelection?: string[]) => moveTo({ folder: path, text: openPath(path) }, nextSelection);

  // a folder that is gone shows the nearest one that is left, unless somebody is typing its name
  const isGone = error !== null && isRead && location.text === openPath(location.folder);
  const parent = resolvePath('..', folder, home);
  // Climbs one level for each folder that can't be read, and ends at the root, whose parent is the
  // root itself.
  useEffect(() => {
    if (isGone && parent !== folder) setLocation({ folder: parent, text: openPath(parent) });
  }, [isGone, parent, folder]);

  const answer = (paths: string[] | null) =>
    respond({ wasCancelled: !paths, formData: isSaving ? { filename: paths?.[0] ?? null } : { filenames: paths } });
  // Needs at least one path, since the first one tells which folder to remember: itself when
  // folders are chosen, otherwise the one around it.
  const choose = (paths: string[]) => {
    recentFolders.add(type === 'open-directory' ? paths[0]! : resolvePath('..', paths[0]!, home));
    answer(paths);
  };
  const isFolder = (path: string) => files.isDirectory(files.getUriForFilename(path));

  const save = async () => {
    // The name may be a path of its own, such as "sub/notes", hence the separate check of its
    // parent folder. With the filter "txt", "notes" becomes "notes.txt".
    const path = resolvePath(addExtension(name, extensions), folder, home);
    const parentFolder = resolvePath('..', path, home);
    if (!name.trim()) return;
    // Tested before existence: the name of a folder opens that folder, where the later check would
    // ask whether to replace it.
    if (isFolder(resolvePath(name, folder, home))) openFolder(resolvePath(name, folder, home));
    else if (!isFolder(parentFolder)) setProblem(`There is no folder "${parentFolder}".`);
    else if (await files.doesFileOrDirectoryExist(path)) setReplacedPath(path);
    else choose([path]);
  };
  const open = (entry: FolderEntry) => {
    // A file among the chosen ones brings the other chosen files along, while one outside them is
    // taken alone. When saving, the entry exists already, so the user is asked first.
    if (entry.isFolder) openFolder(entry.path);
    else if (isSaving) setReplacedPath(entry.path);
    else choose((chosen.includes(entry) ? chosen : [entry]).filter((other) => !other.isFolder).map(({ path }) => path));
  };
  const submit = () => {
    // A lone folder in a dialog for files is not usable, so submitting opens it instead. In a
    // dialog for folders with nothing chosen, the shown folder itself is the answer.
    const usable = chosen.filter((entry) => mayChooseFolders || !entry.isFolder);
    if (isSaving) void save().catch((failure: Error) => setProblem(`"${name}" can't be saved here: ${failure.message}`));
    else if (usable.length > 0) choose(usable.map(({ path }) => path));
    else if (chosen[0]) openFolder(chosen[0].path);
    else if (type === 'open-directory') choose([folder]);
  };

  return {
    home,
    folder,
    text: location.text,
    rows,
    selection: isMatching ? chosen.map(({ path }) => path) : selection,
    recentFolders: recentFolders.getAll(),
    filters,
    filterIndex,
    setFilterIndex,
    showsHidden,
    setShowsHidden,
    replacedPath,
    setReplacedPath,
    name,
    setName(next: string) {
      setName(next);
      setProblem('');
    },
    canSubmit: isSaving ? name.trim() !== '' : chosen.length > 0 || type === 'open-directory',
    problem: problem || (isRead && error ? describeError(error, folder) : ''),
    isEmpty: isRead && rows.length === 0,
    choose,
    cancel: () => answer(null),
    open,
    openFolder,
    // The folder just left is selected in its parent, so the arrow keys go on from there.
    goUp: () => openFolder(parent, [folder]),
    submit,
    // Keeps the opened folder as the base, so relative text means the same at each further key.
    typePath: (text: string) => moveTo({ folder: location.folder, text }),
    /** Enter behind a typed path. */
    openTyped() {
      // An exact name wins over the first chosen row, which may merely begin with the typed text.
      const target = rows.find((row) => row.name === typed.name) ?? chosen[0];
      if (target) open(target);
      else if (typed.name) setProblem(`There is nothing called "${typed.name}" in this folder.`);
      else if (!isSaving) submit();
    },
    select(paths: string[]) {
      setSelection(paths);
      // When saving, a selected file lends its name to the name field; a folder leaves what was
      // typed there.
      const entry = rows.find(({ path }) => path === paths.at(-1));
      if (isSaving && entry && !entry.isFolder) setName(entry.name);
    },
    createFolder(folderName: string) {
      const path = resolvePath(folderName, folder, home);
      files.createDirectory(files.getUriForFilename(path)).then(
        () => openFolder(path),
        (failure: Error) => setProblem(`The folder "${folderName}" could not be created: ${failure.message}`),
      );
    },
  };
}

/** The proposed path may be that of a folder, of a file that does not exist yet, or a mere name. */
function findStart(files: FileHandlingService, lastFolder: string, home: string, defaultPath = ''): { folder: string; name: string } {
  if (!defaultPath) return { folder: lastFolder, name: '' };
  const path = resolvePath(defaultPath, lastFolder, home);
  if (files.isDirectory(files.getUriForFilename(path))) return { folder: path, name: '' };
  // With "/a" as the last folder, "report.txt" gives the folder "/a" and the name "report.txt".
  return { folder: resolvePath('..', path, home), name: splitPath(path, path).name };
}

function describeError({ code, message }: Error & { code?: string }, folder: string): string {
  if (code === 'ENOENT' || code === 'ENOTDIR') return `There is no folder "${folder}".`;
  if (code === 'EACCES' || code === 'EPERM') return `You have no right to read "${folder}".`;
  return `"${folder}" can't be read: ${message}`;
}
