import { useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';

interface Props {
  count: number;
  /** In pixels; all rows have the same. */
  rowHeight: number;
  /** The row that is kept in view when it changes. */
  focusedIndex?: number | null;
  renderRow(index: number): ReactNode;
}

/** From here on the rows out of view are felt when the list is drawn. */
const manyRows = 200;

/** Rows inside whatever scrolls them; of very many only those in view are drawn. */
export function RowList(props: Props) {
  return props.count > manyRows ? <RowsInView {...props} /> : Array.from({ length: props.count }, (_, index) => props.renderRow(index));
}

function RowsInView({ count, rowHeight, focusedIndex, renderRow }: Props) {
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
  useEffect(() => {
    if (scroller && typeof focusedIndex === 'number' && focusedIndex >= 0) virtualizer.scrollToIndex(focusedIndex, { align: 'auto' });
  }, [virtualizer, scroller, focusedIndex]);
  const rows = virtualizer.getVirtualItems();
  return (
    <div ref={list} style={{ height: virtualizer.getTotalSize() }}>
      <div style={{ translate: `0 ${(rows[0]?.start ?? scrollMargin) - scrollMargin}px` }}>{rows.map(({ index }) => renderRow(index))}</div>
    </div>
  );
}

function findScroller(element: HTMLElement): HTMLElement {
  const parent = element.parentElement;
  if (!parent || parent === document.body) return document.documentElement;
  return /auto|scroll/.test(getComputedStyle(parent).overflowY) ? parent : findScroller(parent);
}
