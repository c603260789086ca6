/*
 * Draws folder entries as a listbox whose outer element holds the keyboard focus, while the rows
 * are only pointed at through their ids. Clicks, step keys and type-ahead all go through
 * `selectIndex`, which turns an index into a list of paths and hands it to `select`. The selection
 * itself belongs to the owner and comes back as a prop, so nothing moves on screen until the owner
 * has taken the new list. The order of that list matters, since its last path decides which row
 * counts as focused.
 */
import { type KeyboardEvent, type MouseEvent, type ReactNode, type Ref, useId, useRef } from 'react';
import { RowList } from '../RowList';
import { useTypeAhead } from '../useTypeAhead';
import type { FolderEntry } from './useFolder';

interface Props {
  entries: FolderEntry[];
  /** Paths; the last one is where the arrow keys go on. */
  selection: string[];
  isMulti: boolean;
  renderIcon(entry: FolderEntry): ReactNode;
  select(paths: string[]): void;
  /** A double click or Enter. */
  open(entry: FolderEntry): void;
  goUp(): void;
  /** Somebody begins to type a path. */
  typePath(text: string): void;
  listRef: Ref<HTMLDivElement>;
}

const pageStep = 10;
const steps: Record<string, number> = {
  ArrowDown: 1,
  ArrowUp: -1,
  PageDown: pageStep,
  PageUp: -pageStep,
  Home: Number.NEGATIVE_INFINITY,
  End: Number.POSITIVE_INFINITY,
};

export function FileList({ entries, selection, isMulti, renderIcon, select, open, goUp, typePath, listRef }: Props) {
  // Kept as a path and not as an index, so it still points to the same entry after the rows were
  // filtered or sorted anew. If that entry is gone, a Shift click selects a single row and starts
  // a new range.
  const rangeStart = useRef<string>(undefined);
  const findByTypeAhead = useTypeAhead();
  const previousKey = useRef('');
  const id = useId();
  const getRowId = (index: number) => `${id}-${index}`;
  const findIndex = (path: string | undefined) => entries.findIndex((entry) => entry.path === path);
  // This is -1 when nothing is selected or the path is not among the entries; ArrowDown then lands
  // on row 0, as -1 + 1 = 0.
  const focusedIndex = findIndex(selection.at(-1));

  const selectIndex = (index: number, { shiftKey = false, ctrlKey = false, metaKey = false }: Partial<MouseEvent | KeyboardEvent>) => {
    const target = entries[index];
    if (!target) return;
    const start = findIndex(rangeStart.current);
    if (isMulti && shiftKey && start >= 0) {
      // The target has to come last to get the focus: from start 5 to index 2 the slice gives rows
      // 2 to 5, which are reversed to 5, 4, 3, 2. The start is not moved here, so the next Shift
      // click stretches or shrinks the same range.
      const range = entries.slice(Math.min(start, index), Math.max(start, index) + 1).map(({ path }) => path);
      return select(start > index ? range.reverse() : range);
    }
    rangeStart.current = target.path;
    // A shorter list means that the target was selected already, so Ctrl or Cmd takes it out;
    // otherwise it is appended and becomes the focused row.
    const others = selection.filter((path) => path !== target.path);
    if (!isMulti || !(ctrlKey || metaKey)) select([target.path]);
    else select(others.length < selection.length ? others : [...others, target.path]);
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const { key, ctrlKey, metaKey, altKey, shiftKey } = event;
    const focused = entries[focusedIndex];
    const step = altKey ? undefined : steps[key];
    // The infinite steps of Home and End are clamped to the first and last row, and PageDown from
    // row 20 of 25 stops at 24. With no entries the result is -1, for which `selectIndex` does
    // nothing.
    if (step !== undefined) selectIndex(Math.min(Math.max(focusedIndex + step, 0), entries.length - 1), { shiftKey });
    else if (key === 'Enter' && focused) open(focused);
    else if (key === 'ArrowRight' && focused?.isFolder) open(focused);
    else if (key === 'Backspace' || key === 'ArrowLeft') goUp();
    else if (key === 'a' && (ctrlKey || metaKey)) {
      if (isMulti) select(entries.map(({ path }) => path)); // else nothing: the browser would mark the words of the dialog
    } else if (key === '/' || key === '~') typePath(key);
    else if (key === ':' && /^[a-z]$/i.test(previousKey.current))
      typePath(`${previousKey.current}:`); // a drive of Windows
    else {
      const index = findByTypeAhead(
        event,
        entries.map(({ name }) => name),
        focusedIndex,
      );
      previousKey.current = key;
      // A key that leads to no row returns before the two calls below, so it keeps its browser
      // default and reaches the elements around the list.
      if (index < 0) return;
      selectIndex(index, {});
    }
    event.preventDefault();
    event.stopPropagation();
  };

  return (
    <div
      ref={listRef}
      className="file-list"
      role="listbox"
      aria-label="Files"
      aria-multiselectable={isMulti}
      aria-activedescendant={entries[focusedIndex] && getRowId(focusedIndex)}
      tabIndex={0}
      onKeyDown={onKeyDown}
    >
      <div className="file-list__rows">
        <RowList
          count={entries.length}
          rowHeight={26}
          focusedIndex={focusedIndex}
          focused={entries[focusedIndex]}
          renderRow={(index) => {
            const entry = entries[index]!;
            const isSelected = selection.includes(entry.path);
            const modifiers = `${isSelected ? ' file-list__row--selected' : ''}${index === focusedIndex ? ' file-list__row--focused' : ''}`;
            // The second click of a double click has a `detail` of 2 and is skipped, or a double
            // click with Ctrl would toggle the row twice.
            return (
              // biome-ignore lint/a11y/useKeyWithClickEvents: the list has the focus and takes the keys
              // biome-ignore lint/a11y/useFocusableInteractive: as above
              <div
                key={entry.path}
                id={getRowId(index)}
                role="option"
                aria-selected={isSelected}
                className={`file-list__row${modifiers}`}
                onClick={(event) => event.detail <= 1 && selectIndex(index, event)}
                onDoubleClick={() => open(entry)}
              >
                {renderIcon(entry)}
                <span className="file-list__name" title={entry.name}>
                  {entry.name}
                </span>
              </div>
            );
          }}
        />
      </div>
    </div>
  );
}
