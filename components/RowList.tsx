import { useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';

interface Props {
  count: number;
  /** In pixels; all rows have the same. */
  rowHeight: number;
  focusedIndex?: number;
  /** What the focused row shows. The list scrolls to it when this changes, and not before: who has scrolled on is about to click. */
  focused: unknown;
  renderRow(index: number): ReactNode;
}

/** From here on the rows out of view are felt when the list is drawn. */
const manyRows = 200;

/** Rows inside whatever scrolls them; of very many only those in view are drawn. */
export function RowList(props: Props) {
  const { count, rowHeight, focusedIndex = -1, focused, renderRow } = props;
  const list = useRef<HTMLDivElement>(null);
  const shown = useRef(focused);
  useEffect(() => {
    if (focused === shown.current) return;
    shown.current = focused;
    if (focusedIndex >= 0) scrollToRow(list.current!, focusedIndex, rowHeight);
  });
  return (
    <div ref={list}>{count > manyRows ? <RowsInView {...props} /> : Array.from({ length: count }, (_, index) => renderRow(index))}</div>
  );
}

function RowsInView({ count, rowHeight, renderRow }: Props) {
  const list = useRef<HTMLDivElement>(null);
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const [scrollMargin, setScrollMargin] = useState(0);
  useLayoutEffect(() => {
    const element = findScroller(list.current!);
    setScroller(element);
    setScrollMargin(list.current!.getBoundingClientRect().top - element.getBoundingClientRect().top + element.scrollTop);
  }, []);
  const virtualizer = useVirtualizer({
    count,
    getScrollElement: () => scroller,
    estimateSize: () => rowHeight,
    overscan: 20,
    scrollMargin,
  });
  const rows = virtualizer.getVirtualItems();
  return (
    <div ref={list} style={{ height: virtualizer.getTotalSize() }}>
      <div style={{ translate: `0 ${(rows[0]?.start ?? scrollMargin) - scrollMargin}px` }}>{rows.map(({ index }) => renderRow(index))}</div>
    </div>
  );
}

/** Just far enough. The row itself need not be drawn yet. */
function scrollToRow(list: HTMLElement, index: number, rowHeight: number): void {
  const scroller = findScroller(list);
  const top = list.getBoundingClientRect().top + index * rowHeight - scroller.getBoundingClientRect().top - scroller.clientTop;
  scroller.scrollTop += Math.min(top, 0) || Math.max(top + rowHeight - scroller.clientHeight, 0);
}

function findScroller(element: HTMLElement): HTMLElement {
  const parent = element.parentElement;
  if (!parent || parent === document.body) return document.documentElement;
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : findScroller(parent);
}
