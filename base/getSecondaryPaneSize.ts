interface Settings {
  /** Sizes are shares of the layout instead of pixels. */
  percentage?: boolean;
  /** 1: the second pane is the primary one. */
  primaryIndex?: number;
  primaryMinSize?: number;
  secondaryMinSize?: number;
}

/** What a splitter at the offset leaves to the secondary of two panes. The offset and both sizes are in pixels. */
export function getSecondaryPaneSize(offset: number, layoutSize: number, splitterSize: number, settings: Settings): number {
  const { percentage, primaryIndex, primaryMinSize = 0, secondaryMinSize = 0 } = settings;
  const unit = percentage ? 100 / (layoutSize || 1) : 1;
  const free = (layoutSize - splitterSize) * unit;
  const before = Math.min(Math.max(offset * unit, 0), Math.max(free, 0));
  const size = primaryIndex === 1 ? before : free - before;
  const primarySize = free - size;
  if (primarySize < primaryMinSize) return Math.max(size - (primaryMinSize - primarySize), 0);
  return size < secondaryMinSize ? Math.min(secondaryMinSize, free - primaryMinSize) : size;
}
