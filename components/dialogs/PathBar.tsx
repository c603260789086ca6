/*
 * Edits the path text owned by the chooser and moves the selection of the list while the focus
 * stays in the input. Typing and Tab completion both go through the chooser's `typePath`, and the
 * new rows and selection come back with the next render. The only state of its own is whether the
 * field for a new folder's name is shown.
 */
import { type KeyboardEvent, type Ref, useState } from 'react';
import { openPath, splitPath } from './paths';
import type { useFileChooser } from './useFileChooser';

interface Props {
  chooser: ReturnType<typeof useFileChooser>;
  inputRef: Ref<HTMLInputElement>;
  /** Gives the focus to the list below. */
  leave(): void;
}

/** The path of the shown folder, to be typed on: the list below shows what matches, Tab completes it. */
export function PathBar({ chooser, inputRef, leave }: Props) {
  const { text, rows, selection, showsHidden, typePath } = chooser;
  const [isNaming, setNaming] = useState(false);

  const onKeyDown = (event: KeyboardEvent) => {
    // While a character is being composed, Enter and the arrows belong to the input method. Keys
    // with Alt are left to the elements around.
    if (event.nativeEvent.isComposing || event.altKey) return;
    const { parent, name } = splitPath(text, text);
    const selectedIndex = rows.findIndex(({ path }) => path === selection.at(-1));
    // Tab completes to this row: with "/home/do" typed and the folder "docs" selected, the text
    // becomes "/home/docs/". With no name typed, or a complete one, Tab moves the focus as usual.
    const match = rows[selectedIndex];
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (step) {
      // Without a selected row ArrowDown gives index 0. Beyond either end there is no row and the
      // selection stays, but the default is still prevented, so the caret doesn't jump.
      const next = rows[selectedIndex + step];
      if (next) chooser.select([next.path]);
    } else if (event.key === 'Enter') chooser.openTyped();
    else if (event.key === 'Tab' && !event.shiftKey && match && name !== '' && name !== match.name)
      typePath(parent + (match.isFolder ? openPath(match.name) : match.name));
    else return;
    event.preventDefault();
  };
  const onKeyDownInName = (event: KeyboardEvent<HTMLInputElement>) => {
    if (event.nativeEvent.isComposing || (event.key !== 'Enter' && event.key !== 'Escape')) return;
    event.preventDefault();
    event.stopPropagation();
    // Enter on nothing but spaces creates no folder and merely closes the field, as Escape does.
    const name = event.currentTarget.value.trim();
    if (event.key === 'Enter' && name) chooser.createFolder(name);
    leave(); // the field goes, and would take the focus with it
  };
  return (
    <>
      <div className="file-dialog__path">
        <button type="button" className="pane-header__icon" title="Parent folder (Alt+Up)" onClick={chooser.goUp}>
          <i className="fal fa-arrow-from-bottom" />
        </button>
        <input
          ref={inputRef}
          className="form-control"
          aria-label="Path"
          spellCheck={false}
          value={text}
          onChange={(event) => typePath(event.currentTarget.value)}
          onKeyDown={onKeyDown}
        />
        <button type="button" className="pane-header__icon" title="New folder" onClick={() => setNaming(true)}>
          <i className="mdi mdi-folder-plus" />
        </button>
        <button
          type="button"
          className={showsHidden ? 'pane-header__icon file-dialog__toggle--on' : 'pane-header__icon'}
          title="Hidden files"
          aria-pressed={showsHidden}
          onClick={() => chooser.setShowsHidden(!showsHidden)}
        >
          <i className="far fa-eye-slash" />
        </button>
      </div>
      {isNaming && (
        <input
          className="form-control file-dialog__new-folder"
          aria-label="Name of the new folder"
          placeholder="Name of the new folder"
          // biome-ignore lint/a11y/noAutofocus: the user has just asked for it
          autoFocus
          onBlur={() => setNaming(false)}
          onKeyDown={onKeyDownInName}
        />
      )}
    </>
  );
}
