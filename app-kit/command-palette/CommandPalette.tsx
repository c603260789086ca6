/*
 * Narrows a list of entries by the typed text and lets the keys or the pointer pick one, in a
 * modal dialog. The query and the focused index share one state and so change together; what is
 * found is worked out from them at each render. The focus stays in the field while the user moves
 * through the options, which are marked by index only. A pick merely calls the owner, who then
 * closes the palette through isOpen.
 */
import './commandPalette.css';
import { type KeyboardEvent, useId, useState } from 'react';
import { ModalDialog } from '../ModalDialog';

export interface CommandPaletteEntry {
  id: string;
  name: string;
}

interface Props<Entry extends CommandPaletteEntry> {
  isOpen: boolean;
  placeholder: string;
  entries: Entry[];
  /** The palette stays open: its owner closes it. */
  onConfirm(entry: Entry): void;
  onClose(): void;
  noResultsText?: string;
}

const steps: Record<string, number> = { ArrowDown: 1, ArrowUp: -1 };

/** A list to pick from, with a field that filters it. */
export function CommandPalette<Entry extends CommandPaletteEntry>(props: Props<Entry>) {
  const { isOpen, placeholder, entries, onConfirm, onClose, noResultsText = 'No entries found using that search term.' } = props;
  const listId = useId();
  // The index counts within the found entries, not within all of them. A new query sets it back to
  // 0, as the old index could lie beyond the end of a shorter list.
  const [{ query, focusedIndex }, setSearch] = useState({ query: '', focusedIndex: 0 });
  const search = (text: string) => setSearch({ query: text, focusedIndex: 0 });
  const found = entries.filter(({ name }) => name.toLowerCase().includes(query.toLowerCase()));

  const onKeyDown = (event: KeyboardEvent) => {
    // Undefined when nothing is found: the keys then keep their usual effect.
    const entry = found[focusedIndex];
    const step = steps[event.key];
    if (!entry || (!step && event.key !== 'Enter')) return;
    event.preventDefault(); // the caret stays, and Enter does not also press the button that has the focus once the palette is closed
    // The length is added because a remainder keeps its sign in JavaScript. With 5 found, up from
    // 0 gives (0 - 1 + 5) % 5 = 4, and down from 4 gives (4 + 1 + 5) % 5 = 0.
    if (step) setSearch({ query, focusedIndex: (focusedIndex + step + found.length) % found.length });
    else onConfirm(entry);
  };

  return (
    <ModalDialog isOpen={isOpen} className="app-sdk-command-palette" onClose={onClose}>
      <input
        type="text"
        role="combobox"
        aria-expanded={found.length > 0}
        aria-controls={listId}
        aria-activedescendant={found.length > 0 ? `${listId}-${focusedIndex}` : undefined}
        className="app-sdk-command-palette__input"
        placeholder={placeholder}
        value={query}
        onChange={({ target }) => search(target.value)}
        onBlur={() => search('')}
        onKeyDown={onKeyDown}
      />
      {found.length > 0 && (
        <div id={listId} role="listbox" className="app-sdk-command-palette__options">
          {found.map((entry, index) => (
            <button
              key={entry.id}
              ref={index === focusedIndex ? scrollIntoView : undefined}
              id={`${listId}-${index}`}
              type="button"
              role="option"
              tabIndex={-1}
              aria-selected={index === focusedIndex}
              className="app-sdk-command-palette__option"
              onMouseMove={() => index !== focusedIndex && setSearch({ query, focusedIndex: index })}
              onMouseDown={(event) => event.preventDefault()} // the field keeps the focus, and with it the query
              onClick={() => onConfirm(entry)}
            >
              {entry.name}
            </button>
          ))}
        </div>
      )}
      {found.length === 0 && query !== '' && (
        <div className="app-sdk-command-palette__no-results">
          <svg viewBox="0 0 16 16" aria-hidden="true">
            <path d="M11 6.5a4.5 4.5 0 1 1-9 0 4.5 4.5 0 0 1 9 0M10 10l4 4M5 5l3 3M8 5 5 8" />
          </svg>
          {noResultsText}
        </div>
      )}
    </ModalDialog>
  );
}

/**
 * Kept outside the component so that it stays the same function: React then calls it when an
 * option becomes the focused one, not at each render. It gets null when an option loses the ref.
 */
const scrollIntoView = (option: HTMLElement | null): void => option?.scrollIntoView({ block: 'nearest' });
