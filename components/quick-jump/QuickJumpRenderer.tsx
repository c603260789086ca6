/*
 * Draws an input with a list of matching entries below it. The owner holds the query, the entries
 * and the selected index: typing goes out through `setQuery`, and new entries come back as
 * properties. The focus stays in the input, which tells screen readers the chosen row by its id. A
 * click on an entry that can be opened goes to `openEntryAndClose`, while keys have to be handled
 * by the owner or the input.
 */
import './quickJump.css';
import { type MouseEvent, memo, useId } from 'react';
import type { IconComponent } from '../../workbench/icons/IconMediator';
import type { QuickJumpBadge, QuickJumpEntry } from '../../workbench/views/QuickJumpView';
import { FormInput } from '../forms/FormInput';
import { markWords } from '../markText';
import { formatForSystem } from '../menus/formatForSystem';
import { RowList } from '../RowList';

interface Props {
  /** Stands in the empty input. */
  prompt?: string;
  initialInputValue?: string;
  entries: QuickJumpEntry[];
  /**
   * Undefined means that nothing is chosen: the list then looks up index -1, which yields
   * undefined, and the input names no row. An index of 0 with an empty list names none either.
   */
  selectedIndex?: number;
  /**
   * Only changes the message for an empty list; entries that are already there stay visible during
   * loading.
   */
  isLoading?: boolean;
  iconComponent: IconComponent;
  setQuery(query: string): void;
  onBlur(): void;
  openEntryAndClose(entry: QuickJumpEntry, event: MouseEvent): void;
}

/**
 * Read once when the module loads, and used to write keystrokes the way the system does.
 */
const isMac = navigator.platform.startsWith('Mac');

export function QuickJumpRenderer(props: Props) {
  const { prompt = '', initialInputValue, entries, selectedIndex, isLoading, iconComponent, setQuery, onBlur, openEntryAndClose } = props;
  // Unique for each mounted instance, so that the ids of two lists on one page can't clash.
  const listId = useId();
  // The input's `aria-activedescendant` and the row's `id` must be the same string, so both are
  // made here: index 3 gives the list's id followed by "-3".
  const getEntryId = (index: number) => `${listId}-${index}`;
  return (
    <div className="quick-jump">
      <FormInput
        type="text"
        className="quick-jump__input"
        value={initialInputValue}
        placeholder={` ${prompt}`}
        onChange={setQuery}
        onBlur={onBlur}
        htmlAttributes={{
          role: 'combobox',
          'aria-label': prompt,
          'aria-expanded': true,
          'aria-controls': listId,
          'aria-activedescendant': entries.length > 0 && selectedIndex !== undefined ? getEntryId(selectedIndex) : undefined,
        }}
      />
      <div
        className="quick-jump__entries"
        onMouseDown={(event) => event.preventDefault()} // the input keeps the focus, or a slow click would find the list closed
      >
        <div id={listId} role="listbox" aria-label={prompt}>
          <RowList
            count={entries.length}
            rowHeight={30}
            focusedIndex={selectedIndex}
            focused={entries[selectedIndex ?? -1]}
            renderRow={(index) => (
              <Entry
                key={index}
                id={getEntryId(index)}
                entry={entries[index]!}
                isFocused={index === selectedIndex}
                Icon={iconComponent}
                open={openEntryAndClose}
              />
            )}
          />
        </div>
        <div role="status">
          {entries.length === 0 && (
            <div className="quick-jump__entry quick-jump__entry--no-focus">
              <span className="quick-jump__sublabel">{isLoading ? 'Loading ...' : 'No matches found.'}</span>
            </div>
          )}
        </div>
      </div>
    </div>
  );
}

interface EntryProps {
  id: string;
  /**
   * Compared by identity when deciding whether to draw the row again, so a changed entry must be a
   * new object; a change inside the old one would not show.
   */
  entry: QuickJumpEntry;
  isFocused: boolean;
  Icon: IconComponent;
  /**
   * Left out of that comparison, like `id` and `Icon`. A row that isn't drawn again keeps the
   * function it last got, so an older `open` must still work when it is called later.
   */
  open: Props['openEntryAndClose'];
}

/** Moving through a long list draws two entries. */
const Entry = memo(
  function Entry({ id, entry, isFocused, Icon, open }: EntryProps) {
    // Of a label with several lines only the first is shown: "Save\nall" gives "Save". A keystroke
    // appears for commands only.
    const { type, label, sublabel, icon, badges, formattedKeystroke, labelHighlight, sublabelHighlight } = entry;
    const classNames = ['quick-jump__entry', icon && 'quick-jump__entry--with-icon', isFocused && 'quick-jump__entry--focused'];
    // Entries of other types are still listed and can be selected, but get no click handler.
    const canBeOpened = type === 'command' || type === 'callback';
    return (
      // biome-ignore lint/a11y/useKeyWithClickEvents: Enter in the input opens the chosen entry
      // biome-ignore lint/a11y/useFocusableInteractive: the input names the chosen one
      <div
        id={id}
        className={classNames.filter(Boolean).join(' ')}
        role="option"
        aria-selected={isFocused}
        onClick={canBeOpened ? (event) => open(entry, event) : undefined}
      >
        <div className="quick-jump__label-container">
          {icon && (
            <span className="quick-jump__icon">
              <Icon id={icon} />
            </span>
          )}
          <span className="quick-jump__label">{markWords(label.split(/\r?\n/, 1)[0]!, labelHighlight, 'quick-jump__highlight')}</span>
          {sublabel && (
            <span className="quick-jump__sublabel">
              <bdi>{markWords(sublabel, sublabelHighlight, 'quick-jump__highlight')}</bdi>
            </span>
          )}
        </div>
        {badges?.map((badge, index) => (
          <span key={index} className="quick-jump__badge">
            <Badge badge={badge} Icon={Icon} />
          </span>
        ))}
        {type === 'command' && formattedKeystroke !== undefined && (
          <span className="quick-jump__keystroke">
            <span className="keystroke">{formatForSystem(formattedKeystroke, isMac)}</span>
          </span>
        )}
      </div>
    );
  },
  (previous, next) => previous.entry === next.entry && previous.isFocused === next.isFocused,
);

/**
 * Text badges are returned as plain strings, and the caller supplies the box around them.
 */
function Badge({ badge, Icon }: { badge: QuickJumpBadge; Icon: IconComponent }) {
  if (badge.type === 'text') return badge.text;
  if (badge.type === 'icon') return <Icon id={badge.icon} />;
  // Thrown while drawing, so an unknown badge type takes down the tree up to the nearest error
  // boundary, not just the badge.
  throw new Error(`Could not render badge: ${JSON.stringify(badge)}`);
}
