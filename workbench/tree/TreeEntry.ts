/** What is noted after a label. */
export type TreeBadge = { type: 'character'; character: string } | { type: 'number'; number: number } | { type: 'icon'; icon: string };

interface TreeEntryStyles {
  /** A colour name such as "gray" or "red", or a hexadecimal colour in lower case. */
  labelColor?: string;
  subLabelColor?: string;
  badgeColor?: string;
  shrinking?: boolean;
}

/** One entry of a tree: plain data. */
export interface TreeEntry {
  /** The kind, which names the row's class. Only entries of type "file" can be dragged. */
  type: string;
  subtype?: string;
  label: string;
  labelHighlight?: string;
  /** "{closed:open}" in it becomes "open" or "closed". */
  labelIcon?: string;
  labelTooltip?: string;
  sublabel?: string;
  sublabelHighlight?: string;
  actionIcon?: string;
  actionIconOnHover?: string;
  actionTooltip?: string;
  actionInput?: 'checkbox';
  badges?: TreeBadge[];
  styles?: TreeEntryStyles;
  /** The menu of a right click. */
  menuId?: string;
  /** The entry's identity in later lists: selection and expansion are kept by it. */
  pathId?: string;
  /** The owner's data; `isTemporary` draws the entry in italics. */
  metadata?: TreeEntryMetadata;
  expanded?: boolean;
  selected?: boolean;
  /** An entry with this member, even an empty one, opens and closes. */
  entries?: TreeEntry[];
  /** Written by the model of the tree. */
  UNSAFE_index?: number;
}

export type TreeEntryMetadata = Record<string, unknown>;
