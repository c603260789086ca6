import type { EngineList } from './EngineList';

/** Rows as the table shows them: `children` are folded under theirs. */
export interface RowGroup<Row> {
  row: Row;
  children: Row[];
}

/** "inherited": it goes with the row around it. "partial": only some of its parts are checked. "unavailable": there are only parts. */
export type CheckState = 'none' | 'partial' | 'own' | 'inherited' | 'unavailable';

/** The rows that are listed, which of them are parts of others, and what is checked. A check mark holds for the parts of its row, folded or not. */
export class ListedRows<Row extends object> {
  rows: Row[] = [];
  groups: RowGroup<Row>[] = [];
  private byId: ReadonlyMap<string, Row> = new Map();
  /** A part has an id here only while no row around it is checked. */
  private checkedIds: ReadonlySet<string> = new Set();

  constructor(private readonly list: Pick<EngineList<Row>, 'getRowId' | 'getParentId'>) {}

  replace(rows: Row[]): void {
    this.rows = rows;
    this.byId = new Map(rows.map((row) => [this.list.getRowId(row), row]));
    this.groups = this.group();
  }

  /** What is no longer listed can't stay checked: the user would not see what a button does. */
  uncheckHidden(): void {
    this.uncheck(() => false);
  }

  getCheckState({ row, children }: RowGroup<Row>): CheckState {
    if (this.hasOwnMark(row)) return 'own';
    if (this.isChecked(row)) return 'inherited';
    return children.some((child) => this.isChecked(child)) ? 'partial' : 'none';
  }

  hasOwnMark(row: Row): boolean {
    return this.checkedIds.has(this.list.getRowId(row));
  }

  isChecked(row: Row): boolean {
    return [row, ...this.getAncestors(row)].some((other) => this.hasOwnMark(other));
  }

  toggle(row: Row): void {
    const isOn = this.hasOwnMark(row);
    this.uncheck((other) => other === row || this.getAncestors(other).includes(row));
    if (!isOn) this.checkedIds = new Set([...this.checkedIds, this.list.getRowId(row)]);
  }

  /** Of the box above all rows. Parts don't count: whoever wants all does not think of a piece of something that isn't listed. */
  getCheckStateOfAll(): CheckState {
    const rows = this.rows.filter((row) => !this.isPart(row));
    if (rows.length === 0) return this.rows.length > 0 ? 'unavailable' : 'none';
    if (rows.every((row) => this.hasOwnMark(row))) return 'own';
    return this.rows.some((row) => this.hasOwnMark(row)) ? 'partial' : 'none';
  }

  toggleAll(isOn: boolean): void {
    const checked = isOn ? this.groups.filter(({ row }) => !this.isPart(row) || this.hasOwnMark(row)) : [];
    this.checkedIds = new Set(checked.map(({ row }) => this.list.getRowId(row)));
  }

  uncheck(isAffected: (row: Row) => boolean): void {
    this.checkedIds = new Set([...this.checkedIds].filter((id) => this.byId.has(id) && !isAffected(this.byId.get(id)!)));
  }

  private isPart(row: Row): boolean {
    return Boolean(this.list.getParentId?.(row));
  }

  /** The listed rows that it is a part of, the nearest first. */
  private getAncestors(row: Row): Row[] {
    const ancestors: Row[] = [];
    let parent = this.findParent(row);
    while (parent && !ancestors.includes(parent)) {
      ancestors.push(parent);
      parent = this.findParent(parent);
    }
    return ancestors;
  }

  private findParent(row: Row): Row | undefined {
    return this.byId.get(this.list.getParentId?.(row) ?? '');
  }

  /** Parts, however deep, come under the row around them, as far as all between are listed. */
  private group(): RowGroup<Row>[] {
    const roots = this.rows.map((row) => {
      const root = this.getAncestors(row).at(-1);
      return root && !this.isPart(root) ? root : row;
    });
    const groups = new Map<Row, RowGroup<Row>>();
    for (const [index, row] of this.rows.entries()) if (roots[index] === row) groups.set(row, { row, children: [] });
    for (const [index, row] of this.rows.entries()) if (roots[index] !== row) groups.get(roots[index]!)!.children.push(row);
    return [...groups.values()];
  }
}
