/*
 * Keeps the visibility and width of a list's columns in the settings, per engine, and computes the
 * grid of the table from them. Reading layers the registered defaults, the "*" entry and the
 * engine's own entry; writing goes to the engine's entry, except in `useAsDefault`. The object
 * caches no settings, so every getter shows the current state. `fitInto` measures the rendered
 * table, lets `shareRoom` distribute the space and stores the result.
 */
import { isEqual, partition, pickBy, sum } from 'es-toolkit';
import type { Halvek } from '../../../workbench/Halvek';
import type { Settings } from '../../../workbench/settings/SettingsManager';
import { type Column, type EngineList, getListKey } from './EngineList';
import { isDateFormat } from './formats';

/** By engine; what stands under "*" holds for all that have no entry. */
export type PerEngine<Value> = Record<string, Value>;
type Visibility = Record<string, boolean>;
type Widths = Record<string, number>;

export const getColumnDefaults = (list: EngineList): Settings => ({
  [getListKey(list, 'columnVisibility')]: { '*': Object.fromEntries(list.columns.map(({ key, isVisible }) => [key, isVisible])) },
  [getListKey(list, 'columnWidths')]: { '*': Object.fromEntries(list.columns.map(({ key, width }) => [key, width])) },
});

/** Which columns the user sees of a list, and how wide: for one engine, or for all that have no settings of their own. */
export class ColumnSettings {
  private readonly visibilityKey: string;
  private readonly widthsKey: string;

  constructor(
    private readonly list: EngineList,
    private readonly engineUrl: string,
    private readonly halvek: Halvek,
  ) {
    this.visibilityKey = getListKey(list, 'columnVisibility');
    this.widthsKey = getListKey(list, 'columnWidths');
  }

  get visibility(): Visibility {
    return this.merge(this.visibilityKey, [this.engineUrl]);
  }

  get widths(): Widths {
    return this.merge(this.widthsKey, [this.engineUrl]);
  }

  getSupportedColumns(): Column[] {
    // A column without an `isSupported` check counts as supported.
    return this.list.columns.filter(({ isSupported }) => isSupported?.(this.halvek.engines, this.engineUrl) ?? true);
  }

  getVisibleColumns(): Column[] {
    const { visibility } = this;
    return this.getSupportedColumns().filter(({ key }) => visibility[key]);
  }

  toggle(key: string): void {
    const { visibility } = this;
    // Stores the merged map, not just the one column. From then on the engine has a value for
    // every column, and later changes under "*" no longer reach it.
    this.store(this.visibilityKey, { ...visibility, [key]: !visibility[key] });
  }

  hasHiddenColumns(): boolean {
    const { visibility } = this;
    return this.getSupportedColumns().some(({ key }) => !visibility[key]);
  }

  showAll(): void {
    // Columns marked `isLeftByShowAll` are not switched off here; they keep the state they had.
    const shown = this.getSupportedColumns().filter(({ isLeftByShowAll }) => !isLeftByShowAll);
    this.store(this.visibilityKey, { ...this.visibility, ...Object.fromEntries(shown.map(({ key }) => [key, true])) });
  }

  differsFromDefault(): boolean {
    // Merging with no engine gives what an engine without an entry would see.
    return !isEqual(this.visibility, this.merge(this.visibilityKey, []));
  }

  useAsDefault(): void {
    this.halvek.settings.add(this.visibilityKey, { '*': this.visibility });
  }

  resetVisibility(): void {
    this.halvek.settings.removeValue(this.visibilityKey, this.engineUrl);
  }

  resize(key: string, width: number | undefined): void {
    const { widths } = this;
    // A missing or zero width and an unchanged one write nothing, so a mere click on the handle
    // does not create an entry for the engine.
    if (width && width !== widths[key]) this.store(this.widthsKey, { ...widths, [key]: width });
  }

  hasOwnWidths(): boolean {
    return Object.hasOwn(this.read(this.widthsKey), this.engineUrl);
  }

  resetWidths(): void {
    this.halvek.settings.removeValue(this.widthsKey, this.engineUrl);
  }

  /** Makes the columns with data as wide as their texts, and shares what is left. Where it is too little, the widest ones give way. */
  fitInto(table: HTMLElement): void {
    // These columns must match the data cells of the rendered header one to one, as widths are
    // assigned by index below.
    const columns = this.getVisibleColumns();
    const cells = [...table.querySelectorAll('th')];
    // Lets every column take its natural width for the measurement. The next line forces the
    // layout, so it must come after this one.
    table.style.gridTemplateColumns = `repeat(${cells.length}, max-content)`;
    const textWidths = cells.map((cell) => Math.ceil(cell.getBoundingClientRect().width));
    const { options, ...leading } = this.list.fixedWidths;
    // A fixed width of 0 means "as wide as the text", hence the measured value. The leading cells
    // come first in the header, so the index fits both lists.
    const leadingWidths = Object.values(leading).map((width, index) => width || textWidths[index]!);
    const room = table.parentElement!.clientWidth - sum([...leadingWidths, options!]);
    const isBadge = columns.map(({ key }) => key === 'state');
    // Cuts off the leading cells in front and the options cell at the end, leaving the data
    // columns.
    const widths = shareRoom(room, textWidths.slice(leadingWidths.length, -1), isBadge);
    if (room > 0)
      this.store(this.widthsKey, { ...this.widths, ...Object.fromEntries(columns.map(({ key }, index) => [key, widths[index]!])) });
    // Also needed when nothing was stored: it replaces the measuring grid set above.
    table.style.gridTemplateColumns = this.getGridTemplate();
  }

  /** The columns of the table's grid; `resized` has a width that is not stored yet. The last one with data takes what is left. */
  getGridTemplate(resized: Widths = {}): string {
    const { options, ...leading } = this.list.fixedWidths;
    const widths = { ...this.widths, ...resized };
    const getTrack = (width = 0) => (width ? `${width}px` : 'max-content');
    // A date column never gets narrower than `--date-width`, whatever width is stored.
    const getColumnTrack = ({ key, format }: Column) =>
      widths[key] && isDateFormat(format) ? `max(${widths[key]}px, var(--date-width))` : getTrack(widths[key]);
    const tracks = [...Object.values(leading).map(getTrack), ...this.getVisibleColumns().map(getColumnTrack)];
    // Tracks of 40px, 120px and 200px with options of 30 give `40px 120px minmax(200px, 1fr)
    // 30px`.
    return [...tracks.slice(0, -1), `minmax(${tracks.at(-1)}, 1fr)`, `${options}px`].join(' ');
  }

  /** Column by column, so that those of newer versions appear where older settings are stored. */
  private merge<Value>(key: string, engineUrls: string[]): Record<string, Value> {
    const stored = this.read<Record<string, Value>>(key);
    const defaults = this.halvek.settings.getDefault<PerEngine<Record<string, Value>>>(key)['*'];
    // Later sources win: a default of 100, 120 under "*" and 150 for the engine give 150.
    // `Object.assign` skips entries that are undefined.
    const merged = Object.assign({}, defaults, stored['*'], ...engineUrls.map((url) => stored[url]));
    // Drops stored columns that the defaults no longer know.
    return pickBy(merged, (_, column) => column in defaults!);
  }

  private read<Value>(key: string): PerEngine<Value> {
    return this.halvek.settings.get<PerEngine<Value> | null>(key) ?? {};
  }

  private store(key: string, value: Visibility | Widths): void {
    this.halvek.settings.add(key, { [this.engineUrl]: value });
  }
}

const smallestWidth = 50;

/** A firm column keeps its whole width: the others give way. */
function shareRoom(room: number, wanted: number[], isFirm: boolean[]): number[] {
  // Example: room 500, wanted 300, 100, 80 (firm) and 200. The firm one leaves 420 for three. 100
  // fits its share of 140 and leaves 320 for two; 200 exceeds 160, so the result is 160, 100, 80,
  // 160.
  const [firm, others] = partition(wanted, (_, index) => isFirm[index]!);
  let left = room - sum(firm);
  // Ascending order is essential: narrow columns hand their unused share on to the wider ones, and
  // once one exceeds its share, all after it are at least as wide.
  for (const [index, width] of others.toSorted((a, b) => a - b).entries()) {
    const share = left / (others.length - index);
    if (width > share)
      return wanted.map((other, column) => (isFirm[column] ? other : Math.max(smallestWidth, Math.floor(Math.min(other, share)))));
    left -= width;
  }
  // All fit, so the rest is split evenly, firm columns included: 100 and 200 in a room of 500
  // become 200 and 300.
  return wanted.map((width) => width + Math.floor(left / wanted.length));
}
