type BarItemContent = { type: 'icon'; icon: string } | { type: 'text'; label: string };

interface AnyBarItem {
  /** Of an activity: also the id of the pane that it shows. */
  id?: string;
  icon?: string;
  tooltip?: string;
  /** Of the tooltip, where it isn't English. */
  lang?: string;
  /** False hides the item. */
  visible?: boolean;
  /** Set by the activity bar for the selected activity. */
  active?: boolean;
}

interface ButtonItem extends AnyBarItem {
  type: 'button';
  command: string;
  /** What the status bar shows instead of an icon. */
  content?: BarItemContent | BarItemContent[];
}

interface MenuButtonItem extends AnyBarItem {
  type: 'menu';
  menu: string;
  menuArgs?: unknown[];
}

interface DividerItem extends AnyBarItem {
  type: 'divider';
}

/** Runs its command with the chosen value. */
interface SelectItem extends AnyBarItem {
  type: 'select';
  command: string;
  entries: { label: string; value: string }[];
  value: string;
}

/** An entry of the menu, activity or status bar. */
export type BarItem = ButtonItem | MenuButtonItem | DividerItem | SelectItem;

export type BarArea = 'left' | 'center' | 'right';

export interface BarViewData<Area extends string = BarArea> {
  visible: boolean;
  items: Record<Area, BarItem[]>;
}
