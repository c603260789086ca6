import { AbstractEmitter } from '../../base/AbstractEmitter';

export type QuickJumpBadge = { type: 'text'; text: string } | { type: 'icon'; icon: string };

interface AnyQuickJumpEntry {
  /** Only the first line is shown, but all are searched. */
  label: string;
  sublabel?: string;
  icon?: string;
  badges?: QuickJumpBadge[];
  formattedKeystroke?: string;
  /** Whether the command counts as recently used afterwards. */
  addToRecentlyOpened?: boolean;
  /** Stays in the list whatever is typed, for an entry that takes the typed text as its input. */
  sticky?: boolean;
  /** The typed words, set by the filter. */
  labelHighlight?: string[];
  sublabelHighlight?: string[];
}

export type QuickJumpEntry = AnyQuickJumpEntry &
  ({ type: 'command'; command: string; commandArgs?: unknown[] } | { type: 'callback'; callbackFn(): void });

export interface QuickJumpOptions {
  /** Stands in the empty input. */
  prompt?: string;
  entries: QuickJumpEntry[];
}

export interface QuickJumpViewData {
  visible: boolean;
  prompt: string;
  initialInputValue: string;
  allEntries: QuickJumpEntry[];
  filteredEntries: QuickJumpEntry[];
  selectedIndex: number;
}

export interface QuickJumpEvents {
  EVENT_QUICK_JUMP_ENTRIES_CHANGED: [];
  EVENT_QUICK_JUMP_SHOW: [];
  EVENT_QUICK_JUMP_HIDE: [];
}

const hideDelay = 200;

/** The one list of the window that is filtered by typing. */
export class QuickJumpView extends AbstractEmitter<QuickJumpEvents> {
  private readonly viewData: QuickJumpViewData = {
    visible: false,
    prompt: '',
    initialInputValue: '',
    allEntries: [],
    filteredEntries: [],
    selectedIndex: 0,
  };
  private query = '';
  private hideTimer?: ReturnType<typeof setTimeout>;

  constructor(private readonly open: (entry: QuickJumpEntry | undefined, query: string) => void) {
    super();
  }

  show({ prompt = '', entries }: QuickJumpOptions): void {
    clearTimeout(this.hideTimer);
    Object.assign(this.viewData, { prompt, allEntries: entries, selectedIndex: 0, initialInputValue: '' });
    this.setQuery('');
    this.emit('EVENT_QUICK_JUMP_SHOW');
    this.viewData.visible = true;
    this.emit('EVENT_QUICK_JUMP_ENTRIES_CHANGED');
  }

  hide(): void {
    clearTimeout(this.hideTimer);
    this.emit('EVENT_QUICK_JUMP_HIDE');
    this.viewData.visible = false;
    this.emit('EVENT_QUICK_JUMP_ENTRIES_CHANGED');
  }

  /**
   * For an input that loses the focus, perhaps to a click on an entry. An input that goes away because the list is hidden already must not
   * hide the next list, which the chosen entry opens.
   */
  hideWithDelay(): void {
    clearTimeout(this.hideTimer);
    if (this.viewData.visible) this.hideTimer = setTimeout(() => this.hide(), hideDelay);
  }

  openSelectedEntry(): void {
    this.openEntry(this.viewData.filteredEntries[this.viewData.selectedIndex]);
  }

  openEntry(entry: QuickJumpEntry | undefined): void {
    this.open(entry, this.query);
  }

  /** Keeps the entries that contain the words of the text in their order, and selects the first of them. */
  setQuery(query: string): void {
    if (query !== this.query) this.viewData.selectedIndex = 0;
    this.query = query;
    const words = query.toLowerCase().split(/\s+/).filter(Boolean);
    const { allEntries } = this.viewData;
    this.viewData.filteredEntries =
      words.length === 0
        ? [...allEntries]
        : allEntries
            .filter((entry) => entry.sticky || containsInOrder(entry, words))
            .map((entry) => ({ ...entry, labelHighlight: words, sublabelHighlight: words }));
    this.emit('EVENT_QUICK_JUMP_ENTRIES_CHANGED');
  }

  /** From the first entry to the last and the other way round. */
  moveSelection(step: 1 | -1): void {
    const last = Math.max(this.viewData.filteredEntries.length - 1, 0);
    const index = this.viewData.selectedIndex + step;
    this.viewData.selectedIndex = index < 0 ? last : index > last ? 0 : index;
    this.emit('EVENT_QUICK_JUMP_ENTRIES_CHANGED');
  }

  getViewData(): QuickJumpViewData {
    return this.viewData;
  }
}

function containsInOrder({ label, sublabel = '' }: QuickJumpEntry, words: string[]): boolean {
  const text = `${label} ${sublabel}`.toLowerCase();
  const positions = words.map((word) => text.indexOf(word));
  return positions.every((position, index) => position > (index === 0 ? -1 : positions[index - 1]!));
}
