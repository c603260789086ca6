import { useLayoutEffect, useRef } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { ErrorBoundary } from '../ErrorBoundary';
import { type DisplayedPane, useDisplayedPanes } from './useDisplayedPanes';
import { type PanePlace, usePaneDragAndDrop } from './usePaneDragAndDrop';

/** The panes of the visible group, one below the other. */
export function SidePaneArea({ quarrow, area }: { quarrow: Halvek; area: 'left' | 'right' }) {
  const { groupIndex, panes } = useDisplayedPanes(quarrow, area);
  const section = useRef<HTMLElement>(null);
  const firstPaneId = panes[0]?.pane.id;
  const shownPaneId = useRef(firstPaneId);
  useLayoutEffect(() => {
    if (shownPaneId.current === firstPaneId) return; // the first drawing is at the top, and measuring would hold up the start of the window
    shownPaneId.current = firstPaneId;
    section.current!.scrollTop = 0; // another first pane means another kind of thing, which is read from the top
  }, [firstPaneId]);
  return (
    <section ref={section} className={`pane-area pane-area--${area}`}>
      {panes.map((displayedPane) => (
        <Pane key={displayedPane.pane.id} {...displayedPane} place={{ area, groupIndex, index: displayedPane.index }} />
      ))}
    </section>
  );
}

function Pane({ provider, props, place }: DisplayedPane & { place: PanePlace }) {
  const { dropRef, connectDragSource, dropSide } = usePaneDragAndDrop(props.quarrow.panes, place);
  const classNames = ['pane', provider.classNames, dropSide && `pane--drop-${dropSide}`];
  return (
    <div ref={dropRef} className={classNames.filter(Boolean).join(' ')}>
      <ErrorBoundary>
        <provider.Pane {...props} connectDragSource={connectDragSource} />
      </ErrorBoundary>
    </div>
  );
}
