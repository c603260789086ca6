import { partition } from 'es-toolkit';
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

/** The list opens at once also for entries that take a moment: what is typed meanwhile must not reach the document. */
export type QuickJumpSource = Omit<QuickJumpOptions, 'entries'> & { entries: QuickJumpEntry[] | Promise<QuickJumpEntry[]> };

export interface QuickJumpViewData {
  visible: boolean;
  isLoading: boolean;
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
    isLoading: false,
    prompt: '',
    initialInputValue: '',
    allEntries: [],
    filteredEntries: [],
    selectedIndex: 0,
  };
  private query = '';
  /** Answers whether the list is still the one that was waited for. */
  private loaded = Promise.resolve(true);
  private hideTimer?: ReturnType<typeof setTimeout>;

  constructor(private readonly open: (entry: QuickJumpEntry | undefined, query: string) => void) {
    super();
  }

  show({ prompt = '', entries }: QuickJumpSource): void {
    clearTimeout(this.hideTimer);
    const isLoading = !Array.isArray(entries);
    Object.assign(this.viewData, { prompt, isLoading, allEntries: isLoading ? [] : entries, selectedIndex: 0, initialInputValue: '' });
    if (isLoading) this.loaded = this.load(entries);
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
   * For an input that loses the focus. One that goes away because the list is hidden already must not hide the next list, which the chosen
   * entry opens.
   */
  hideWithDelay(): void {
    clearTimeout(this.hideTimer);
    if (this.viewData.visible) this.hideTimer = setTimeout(() => this.hide(), hideDelay);
  }

  openSelectedEntry(): void {
    if (this.viewData.isLoading) return void this.loaded.then((isSameList) => isSameList && this.openSelectedEntry());
    this.openEntry(this.viewData.filteredEntries[this.viewData.selectedIndex]);
  }

  openEntry(entry: QuickJumpEntry | undefined): void {
    this.open(entry, this.query);
  }

  /**
   * Keeps the entries that contain the words of the text in their order, and selects the first of them. One whose whole name was typed comes
   * first, then those with the words in their name: ids hold any number.
   */
  setQuery(query: string): void {
    if (query !== this.query) this.viewData.selectedIndex = 0;
    this.query = query;
    const words = query.toLowerCase().split(/\s+/).filter(Boolean);
    const { allEntries } = this.viewData;
    const texts = getSearchTexts(allEntries);
    const found = allEntries.filter((entry, index) => entry.sticky || containsInOrder(texts[index]!, words));
    const [named, others] = partition(found, ({ label, sticky }) => !sticky && containsInOrder(label.toLowerCase(), words));
    const [exact, similar] = partition(named, ({ label }) => label.toLowerCase() === words.join(' '));
    this.viewData.filteredEntries =
      words.length === 0
        ? [...allEntries]
        : [...exact, ...similar, ...others].map((entry) => ({ ...entry, labelHighlight: words, sublabelHighlight: words }));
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

  private async load(entries: Promise<QuickJumpEntry[]>): Promise<boolean> {
    const { allEntries } = this.viewData;
    const loadedEntries = await entries.catch((error) => {
      if (this.viewData.allEntries === allEntries) this.hide();
      throw error;
    });
    if (this.viewData.allEntries !== allEntries) return false;
    Object.assign(this.viewData, { allEntries: loadedEntries, isLoading: false });
    this.setQuery(this.query);
    return true;
  }
}

const searchTexts = new WeakMap<QuickJumpEntry[], string[]>();

/** Of many thousand entries: made once, and not for every letter. */
function getSearchTexts(entries: QuickJumpEntry[]): string[] {
  const texts = searchTexts.get(entries) ?? entries.map(({ label, sublabel = '' }) => `${label} ${sublabel}`.toLowerCase());
  searchTexts.set(entries, texts);
  return texts;
}

function containsInOrder(text: string, words: string[]): boolean {
  let position = -1;
  return words.every((word) => {
    position = text.indexOf(word, position + 1);
    return position >= 0;
  });
}
