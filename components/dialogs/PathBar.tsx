import { type KeyboardEvent, type Ref, useState } from 'react';
import { openPath, splitPath } from './paths';
import type { FolderEntry } from './useFolder';

interface Props {
  inputRef: Ref<HTMLInputElement>;
  text: string;
  /** What matches the text, for completing it. */
  rows: FolderEntry[];
  selection: string[];
  showsHidden: boolean;
  change(text: string): void;
  select(paths: string[]): void;
  submit(): void;
  goUp(): void;
  toggleHidden(): void;
  createFolder(name: string): void;
}

/** The path of the shown folder, to be typed on: the list below shows what matches, Tab completes it. */
export function PathBar(props: Props) {
  const { inputRef, text, rows, selection, showsHidden, change, select, submit, goUp, toggleHidden, createFolder } = props;
  const [isNaming, setNaming] = useState(false);
  const selectedIndex = rows.findIndex(({ path }) => path === selection.at(-1));

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing || event.altKey) return;
    const { parent, name } = splitPath(text, text);
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const match = rows[selectedIndex];
    if (step) {
      const next = rows[selectedIndex + step];
      if (next) select([next.path]);
    } else if (event.key === 'Enter') submit();
    else if (event.key === 'Tab' && !event.shiftKey && match && name !== '' && name !== match.name) {
      change(parent + (match.isFolder ? openPath(match.name) : match.name));
    } else return;
    event.preventDefault();
  };
  return (
    <>
      <div className="file-dialog__path">
        <button type="button" className="pane-header__icon" title="Parent folder (Alt+Up)" onClick={goUp}>
          <i className="fal fa-arrow-from-bottom" />
        </button>
        <input
          ref={inputRef}
          className="form-control"
          aria-label="Path"
          spellCheck={false}
          value={text}
          onChange={(event) => change(event.currentTarget.value)}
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
          onClick={toggleHidden}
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
          onKeyDown={(event) => {
            if (event.nativeEvent.isComposing || (event.key !== 'Enter' && event.key !== 'Escape')) return;
            event.preventDefault();
            event.stopPropagation();
            const name = event.currentTarget.value.trim();
            setNaming(false);
            if (event.key === 'Enter' && name) createFolder(name);
          }}
        />
      )}
    </>
  );
}
