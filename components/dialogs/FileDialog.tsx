import './fileDialog.css';
import { type KeyboardEvent, useEffect, useId, useMemo, useRef, useState } from 'react';
import type { DialogResult, FileDialogOptions, FileDialogType } from '../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../workbench/Halvek';
import { useWorkbenchContext } from '../WorkbenchContextProvider';
import { DialogFrame } from './DialogFrame';
import { FileList } from './FileList';
import { OverwriteQuestion } from './OverwriteQuestion';
import { PathBar } from './PathBar';
import { PlaceList } from './PlaceList';
import { openPath, resolvePath, splitPath } from './paths';
import { RecentFolders } from './RecentFolders';
import { type FolderEntry, useFolder } from './useFolder';

interface Props {
  options: FileDialogOptions & { type: FileDialogType };
  responseCallback(result: DialogResult): void;
}

const texts: Record<FileDialogType, { title: string; button: string }> = {
  'open-file': { title: 'Open File', button: 'Open' },
  'open-directory': { title: 'Open Folder', button: 'Open' },
  'save-file': { title: 'Save As', button: 'Save' },
};

/** Where the dialog stands: a path is typed relative to the folder that was opened last. */
interface Location {
  folder: string;
  text: string;
}

/** Chooses files and folders of the computer, and where to save one. */
export function FileDialog({ options, responseCallback }: Props) {
  const quarrow = useWorkbenchContext();
  const { files } = quarrow;
  const Icon = quarrow.icons.getComponent();
  const home = quarrow.env.homeDirectory ?? '/';
  const { type, properties = ['openFile', 'multiSelections'] } = options;
  const isSaving = type === 'save-file';
  const mayChooseFolders = type === 'open-directory' || properties.includes('openDirectory');
  const isMulti = type === 'open-file' && properties.includes('multiSelections');

  const [recentFolders] = useState(() => new RecentFolders(quarrow));
  const [start] = useState(() => findStart(quarrow, recentFolders.getAll()[0] ?? home, home, options));
  const [location, setLocation] = useState<Location>({ folder: start.folder, text: openPath(start.folder) });
  const [name, setName] = useState(start.name);
  const [selection, setSelection] = useState<string[]>([]);
  const [filterIndex, setFilterIndex] = useState(0);
  const [showsHidden, setShowsHidden] = useState(false);
  const [problem, setProblem] = useState('');
  const [replacedPath, setReplacedPath] = useState<string | null>(null);
  const nameId = useId();
  const list = useRef<HTMLDivElement>(null);
  const pathInput = useRef<HTMLInputElement>(null);
  const nameInput = useRef<HTMLInputElement>(null);

  const typed = splitPath(location.text, location.folder);
  const folder = resolvePath(typed.parent, location.folder, home);
  const { path: shownFolder, entries, error } = useFolder(files, folder);

  const filters = useMemo(
    () => [...(type === 'open-directory' ? [] : (options.filters ?? [])), { name: 'All files', extensions: ['*'] }],
    [type, options],
  );
  const { extensions } = filters[filterIndex]!;
  const rows = useMemo(
    () =>
      entries.filter(
        ({ name, isFolder }) =>
          (showsHidden || typed.name.startsWith('.') || !name.startsWith('.')) &&
          name.toLowerCase().startsWith(typed.name.toLowerCase()) &&
          (isFolder || (type !== 'open-directory' && hasExtension(name, extensions))),
      ),
    [entries, showsHidden, typed.name, type, extensions],
  );
  const selected = rows.filter(({ path }) => selection.includes(path));
  const isMatching = selected.length === 0 && typed.name !== ''; // what is being typed leads to the first match
  const chosen = isMatching ? rows.slice(0, 1) : selected;
  const shownSelection = isMatching ? chosen.map(({ path }) => path) : selection;

  const openFolder = (path: string, selected: string[] = []) => {
    setLocation({ folder: path, text: openPath(path) });
    setSelection(selected);
    setProblem('');
  };
  const goUp = () => openFolder(resolvePath('..', folder, home), [folder]);
  const typePath = (text: string) => {
    setLocation({ folder: location.folder, text });
    setSelection([]);
    setProblem('');
  };

  // a folder that is gone shows the nearest one that is left, unless somebody is typing its name
  const isGone = error !== null && shownFolder === folder && location.text === openPath(location.folder);
  const parent = resolvePath('..', folder, home);
  useEffect(() => {
    if (isGone && parent !== folder) setLocation({ folder: parent, text: openPath(parent) });
  }, [isGone, parent, folder]);

  useEffect(() => {
    const field = nameInput.current;
    if (!field) return list.current?.focus();
    field.focus();
    const dot = field.value.lastIndexOf('.');
    field.setSelectionRange(0, dot > 0 ? dot : field.value.length);
  }, []);

  const answer = (paths: string[] | null) =>
    responseCallback({ wasCancelled: !paths, formData: isSaving ? { filename: paths?.[0] ?? null } : { filenames: paths } });
  const cancel = () => answer(null);
  const choose = (paths: string[]) => {
    recentFolders.add(type === 'open-directory' ? paths[0]! : resolvePath('..', paths[0]!, home));
    answer(paths);
  };

  const save = async (text: string) => {
    const path = resolvePath(addExtension(text, extensions), folder, home);
    const parentFolder = resolvePath('..', path, home);
    if (!text.trim()) return;
    if (/[/\\]$/.test(text) || files.isDirectory(files.getUriForFilename(path))) return openFolder(resolvePath(text, folder, home));
    if (!files.isDirectory(files.getUriForFilename(parentFolder))) return setProblem(`There is no folder "${parentFolder}".`);
    if (await files.doesFileOrDirectoryExist(path)) setReplacedPath(path);
    else choose([path]);
  };
  const saveNow = () => void save(name).catch((failure: Error) => setProblem(`"${name}" can't be saved here: ${failure.message}`));
  const keep = () => {
    setReplacedPath(null);
    nameInput.current?.focus(); // the buttons of the question take the focus with them
  };
  const open = (entry: FolderEntry) => {
    if (entry.isFolder) openFolder(entry.path);
    else if (isSaving) setReplacedPath(entry.path);
    else if (chosen.includes(entry)) choose(chosen.filter(({ isFolder }) => !isFolder).map(({ path }) => path));
    else choose([entry.path]);
  };
  const submit = () => {
    const usable = chosen.filter(({ isFolder }) => mayChooseFolders || !isFolder);
    if (isSaving) saveNow();
    else if (usable.length > 0) choose(usable.map(({ path }) => path));
    else if (chosen[0]) openFolder(chosen[0].path);
    else if (type === 'open-directory') choose([folder]);
  };
  /** Enter behind a typed path. */
  const openTyped = () => {
    const target = rows.find((row) => row.name === typed.name) ?? chosen[0];
    if (target) open(target);
    else if (typed.name) setProblem(`There is nothing called "${typed.name}" in this folder.`);
    else submit();
  };

  const select = (paths: string[]) => {
    setSelection(paths);
    const entry = entries.find(({ path }) => path === paths.at(-1));
    if (isSaving && entry && !entry.isFolder) setName(entry.name);
  };
  const createFolder = async (folderName: string) => {
    const path = resolvePath(folderName, folder, home);
    try {
      await files.createDirectory(files.getUriForFilename(path));
      openFolder(path);
    } catch (failure) {
      setProblem(`The folder "${folderName}" could not be created: ${(failure as Error).message}`);
    }
  };

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Escape') {
      if (replacedPath) keep();
      else cancel();
    } else if (event.key === 'ArrowUp' && event.altKey) goUp();
    else return;
    event.preventDefault();
    event.stopPropagation(); // the key binding that closes a dialog gives no answer with files
  };
  const canSubmit = isSaving ? name.trim() !== '' : chosen.length > 0 || type === 'open-directory';
  const notice =
    problem || (shownFolder === folder && (error ? describeError(error, folder) : rows.length === 0 && 'Nothing to choose from here.'));
  return (
    <div className="file-dialog" onKeyDown={onKeyDown}>
      <DialogFrame
        title={options.message ?? texts[type].title}
        close={cancel}
        footer={
          replacedPath ? (
            <OverwriteQuestion path={replacedPath} replace={() => choose([replacedPath])} keep={keep} />
          ) : (
            <>
              {filters.length > 1 && (
                <select
                  className="select__control file-dialog__filter"
                  aria-label="Kind of files"
                  value={filterIndex}
                  onChange={(event) => setFilterIndex(Number(event.currentTarget.value))}
                >
                  {filters.map((filter, index) => (
                    <option key={filter.name} value={index}>
                      {filter.name}
                    </option>
                  ))}
                </select>
              )}
              <button type="button" className="btn" onClick={cancel}>
                Cancel
              </button>
              <button type="button" className="btn dialog-btn--primary" disabled={!canSubmit} onClick={submit}>
                {texts[type].button}
              </button>
            </>
          )
        }
      >
        {isSaving && (
          <div className="form-group">
            <label htmlFor={nameId}>Name</label>
            <input
              ref={nameInput}
              id={nameId}
              className="form-control"
              value={name}
              onChange={(event) => {
                setName(event.currentTarget.value);
                setProblem('');
              }}
              onKeyDown={(event) => event.key === 'Enter' && !event.nativeEvent.isComposing && saveNow()}
            />
          </div>
        )}
        <PathBar
          inputRef={pathInput}
          text={location.text}
          rows={rows}
          selection={shownSelection}
          showsHidden={showsHidden}
          change={typePath}
          select={select}
          submit={openTyped}
          goUp={goUp}
          toggleHidden={() => setShowsHidden(!showsHidden)}
          createFolder={(folderName) => void createFolder(folderName)}
        />
        <div className="file-dialog__main">
          <PlaceList quarrow={quarrow} home={home} recentFolders={recentFolders.getAll()} folder={folder} open={openFolder} />
          <FileList
            listRef={list}
            entries={rows}
            selection={shownSelection}
            isMulti={isMulti}
            renderIcon={(entry) => <Icon id={getIcon(quarrow, entry)} />}
            select={select}
            open={open}
            goUp={goUp}
            typePath={(text) => {
              typePath(text);
              pathInput.current?.focus();
            }}
          />
          {notice && (
            <div className={problem || error ? 'file-dialog__notice file-dialog__notice--problem' : 'file-dialog__notice'} role="status">
              {notice}
            </div>
          )}
        </div>
      </DialogFrame>
    </div>
  );
}

/** The proposed path may be that of a folder, of a file that does not exist yet, or a mere name. */
function findStart(
  { files }: Halvek,
  lastFolder: string,
  home: string,
  { defaultPath }: FileDialogOptions,
): { folder: string; name: string } {
  if (!defaultPath) return { folder: lastFolder, name: '' };
  const path = resolvePath(defaultPath, lastFolder, home);
  if (files.isDirectory(files.getUriForFilename(path))) return { folder: path, name: '' };
  return { folder: resolvePath('..', path, home), name: splitPath(path, path).name };
}

const hasExtension = (name: string, extensions: string[]) =>
  extensions.some((extension) => extension === '*' || name.toLowerCase().endsWith(`.${extension.toLowerCase()}`));

/** A name without any extension takes that of the chosen kind of files. */
function addExtension(name: string, [extension = '*']: string[]): string {
  return extension === '*' || /[^/\\]\.[^./\\]+$/.test(name) ? name : `${name}.${extension}`;
}

function getIcon({ editors, files }: Halvek, { path, isFolder }: FolderEntry): string {
  if (isFolder) return 'fad fa-folder';
  const uri = files.getUriForFilename(path);
  return editors.hasDocumentTypeDefinitionForUri(uri) ? editors.getDocumentTypeDefinitionByUri(uri).icon : 'far fa-file-alt';
}

function describeError({ code, message }: Error & { code?: string }, folder: string): string {
  if (code === 'ENOENT' || code === 'ENOTDIR') return `There is no folder "${folder}".`;
  if (code === 'EACCES' || code === 'EPERM') return `You have no right to read "${folder}".`;
  return `"${folder}" can't be read: ${message}`;
}
