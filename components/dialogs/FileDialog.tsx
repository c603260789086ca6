/*
 * Draws the dialogs for opening files, opening a folder and saving a file. The state and the
 * actions come from useFileChooser; the component here lays out the name field, path bar, places,
 * list and footer, and directs keys and focus between them. While the chooser holds a
 * replacedPath, a question takes the place of the footer's buttons: replacing chooses that path,
 * and keeping clears it and leads back to the name.
 */
import './fileDialog.css';
import { type KeyboardEvent, useEffect, useId, useRef } from 'react';
import type { DialogResult, FileDialogType } from '../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../workbench/Halvek';
import { useWorkbenchContext } from '../WorkbenchContextProvider';
import { DialogFrame } from './DialogFrame';
import { FileList } from './FileList';
import { OverwriteQuestion } from './OverwriteQuestion';
import { PathBar } from './PathBar';
import { PlaceList } from './PlaceList';
import { type FileChooserOptions, useFileChooser } from './useFileChooser';
import type { FolderEntry } from './useFolder';

/**
 * The title is only a default, which `message` in the options replaces; the word on the button
 * comes from here in any case.
 */
const texts: Record<FileDialogType, { title: string; button: string }> = {
  'open-file': { title: 'Open File', button: 'Open' },
  'open-directory': { title: 'Open Folder', button: 'Open' },
  'save-file': { title: 'Save As', button: 'Save' },
};

interface Props {
  options: FileChooserOptions;
  responseCallback(result: DialogResult): void;
}

/** Chooses files and folders of the computer, and where to save one. */
export function FileDialog({ options, responseCallback }: Props) {
  const quarrow = useWorkbenchContext();
  const Icon = quarrow.icons.getComponent();
  const chooser = useFileChooser(quarrow, options, responseCallback);
  const { folder, rows, selection, filters, replacedPath, problem, cancel, submit } = chooser;
  // Options without `properties` allow several files, while a given list without `multiSelections`
  // allows one. This matters for `open-file` alone, as isMulti below is false for the other types.
  const { type, properties = ['multiSelections'] } = options;
  const list = useRef<HTMLDivElement>(null);
  const pathInput = useRef<HTMLInputElement>(null);
  const nameInput = useRef<HTMLInputElement>(null);
  const nameId = useId();

  useEffect(() => {
    const field = nameInput.current;
    // The name field exists only when saving; otherwise the list takes the focus. The empty
    // dependency list limits this to mounting, so that typing a name does not select it again.
    if (!field) return list.current?.focus();
    field.focus();
    const dot = field.value.lastIndexOf('.');
    // Selects the name without its extension, ready to be typed over: in `report.txt` the dot is
    // at 6, so `report` is marked. With `.env` (dot at 0) or a name without a dot (-1) the whole
    // text is marked.
    field.setSelectionRange(0, dot > 0 ? dot : field.value.length);
  }, []);

  const keep = () => {
    chooser.setReplacedPath(null);
    nameInput.current?.focus(); // the buttons of the question take the focus with them
  };
  // Sees keys after the controls inside have had them. Escape works in two steps: it first takes
  // back an open question about replacing, and only without one cancels the dialog. Alt with the
  // up arrow goes to the parent folder from anywhere inside.
  const onKeyDown = (event: KeyboardEvent) => {
    // the list keeps Enter for itself, unless nothing is marked in it
    if (event.key === 'Enter' && event.target === list.current) submit();
    else if (event.key === 'ArrowUp' && event.altKey) chooser.goUp();
    else if (event.key !== 'Escape') return;
    else if (replacedPath) keep();
    else cancel();
    // Reached only by the keys handled above; the others have returned and keep their usual
    // effect.
    event.preventDefault();
    event.stopPropagation(); // the key binding that closes a dialog gives no answer with files
  };
  return (
    <div className="file-dialog" tabIndex={-1} onKeyDown={onKeyDown}>
      <DialogFrame
        title={options.message ?? texts[type].title}
        close={cancel}
        footer={
          replacedPath ? (
            <OverwriteQuestion path={replacedPath} replace={() => chooser.choose([replacedPath])} keep={keep} />
          ) : (
            <>
              {filters.length > 1 && (
                <select
                  className="select__control file-dialog__filter"
                  aria-label="Kind of files"
                  value={chooser.filterIndex}
                  onChange={(event) => chooser.setFilterIndex(Number(event.currentTarget.value))}
                >
                  {filters.map(({ name }, index) => (
                    <option key={name} value={index}>
                      {name}
                    </option>
                  ))}
                </select>
              )}
              <button type="button" className="btn" onClick={cancel}>
                Cancel
              </button>
              <button type="button" className="btn dialog-btn--primary" disabled={!chooser.canSubmit} onClick={submit}>
                {texts[type].button}
              </button>
            </>
          )
        }
      >
        {type === 'save-file' && (
          <div className="form-group">
            <label htmlFor={nameId}>Name</label>
            <input
              ref={nameInput}
              id={nameId}
              className="form-control"
              value={chooser.name}
              onChange={(event) => chooser.setName(event.currentTarget.value)}
              onKeyDown={(event) => {
                // While an input method is composing, Enter only accepts its characters. Otherwise
                // the event still bubbles to the handler of the dialog, which ignores it because
                // its target is not the list, so submit runs once.
                if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
                event.preventDefault(); // or the same key press answers the question that may follow
                submit();
              }}
            />
          </div>
        )}
        <PathBar chooser={chooser} inputRef={pathInput} leave={() => list.current?.focus()} />
        <div className="file-dialog__main">
          <PlaceList quarrow={quarrow} {...chooser} />
          <FileList
            listRef={list}
            entries={rows}
            selection={selection}
            isMulti={type === 'open-file' && properties.includes('multiSelections')}
            renderIcon={(entry) => <Icon id={getIcon(quarrow, entry)} />}
            select={chooser.select}
            open={chooser.open}
            goUp={chooser.goUp}
            typePath={(text) => {
              // Text typed in the list continues in the path field: the chooser gets it first,
              // then the focus moves so that the next keys land there.
              chooser.typePath(text);
              pathInput.current?.focus();
            }}
          />
          {(problem || chooser.isEmpty) && (
            <div className={problem ? 'file-dialog__notice file-dialog__notice--problem' : 'file-dialog__notice'} role="status">
              {problem || `Nothing to choose from in "${folder}".`}
            </div>
          )}
        </div>
      </DialogFrame>
    </div>
  );
}

function getIcon({ editors, files }: Halvek, { path, isFolder }: FolderEntry): string {
  if (isFolder) return 'fad fa-folder';
  const uri = files.getUriForFilename(path);
  // A definition is looked up only where one is registered for the file. Without one the result is
  // false, and that or an empty icon leads to the general file icon below.
  const icon = editors.hasDocumentTypeDefinitionForUri(uri) && editors.getDocumentTypeDefinitionByUri(uri).icon;
  return icon || 'far fa-file-alt';
}
