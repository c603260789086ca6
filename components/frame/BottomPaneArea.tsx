/*
 * Draws the panes of the bottom area as tabs, with the content of one of them below.
 * `useDisplayedPanes` supplies the panes, each with its provider and props, and a click on a tab
 * makes its pane the active one through the pane service. Tabs can be dragged and dropped on each
 * other. The content sits in an error boundary keyed by pane id, so a pane that failed does not
 * keep the next one from showing.
 */
import type { ReactNode } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { ErrorBoundary } from '../ErrorBoundary';
import { type DisplayedPane, useDisplayedPanes } from './useDisplayedPanes';
import { type PanePlace, usePaneDragAndDrop } from './usePaneDragAndDrop';

/** A row of tabs, and below it the content of the active pane. */
export function BottomPaneArea({ quarrow }: { quarrow: Halvek }) {
  // Each pane carries its own `index`, which is compared with `activePaneIndex` and handed to the
  // service. Its position among the drawn tabs must not stand in for it.
  const { groupIndex, activePaneIndex, panes } = useDisplayedPanes(quarrow, 'bottom');
  // the active pane may have moved away, or not belong to the focused document
  const active = panes.find(({ index }) => index === activePaneIndex) ?? panes.at(-1);
  // Used only while no pane is shown: there is no tab to drop on then, so the whole section takes
  // the drop.
  const { dropRef, dropSide } = usePaneDragAndDrop(quarrow.panes, { area: 'bottom', groupIndex, index: -1 });
  return (
    <section ref={active ? null : dropRef} className={`pane-area pane-area--bottom${dropSide ? ' pane--drop-before' : ''}`}>
      <div className="pane-tabs" role="tablist">
        {panes.map((displayedPane) => (
          <PaneTab
            key={displayedPane.pane.id}
            {...displayedPane}
            place={{ area: 'bottom', groupIndex, index: displayedPane.index }}
            isActive={displayedPane === active}
          />
        ))}
      </div>
      {active && (
        <ErrorBoundary key={active.pane.id}>
          <active.provider.PaneContent {...active.props} connectDragSource={keepElement} />
        </ErrorBoundary>
      )}
    </section>
  );
}

/**
 * The whole item takes drops while the button inside is what one drags; both act for the same
 * `place`. Options of the provider, where it has any, appear beside the active tab alone.
 */
function PaneTab({ provider, props, place, isActive }: DisplayedPane & { place: PanePlace; isActive: boolean }) {
  const { quarrow, editorDocument, editorDocumentModel } = props;
  const { dropRef, dragRef, dropSide } = usePaneDragAndDrop(quarrow.panes, place);
  const { PaneTabOptions } = provider;
  return (
    <div ref={dropRef} className={dropSide ? `pane-tabs__item pane-tabs__item--drop-${dropSide}` : 'pane-tabs__item'}>
      <button
        ref={dragRef}
        type="button"
        role="tab"
        aria-selected={isActive}
        className={isActive ? 'pane-tab pane-tab--active' : 'pane-tab'}
        onClick={() => quarrow.panes.setActivePane(place.area, place.groupIndex, place.index)}
      >
        {provider.getPaneTitle(editorDocument, editorDocumentModel, quarrow)}
      </button>
      {isActive && PaneTabOptions && <PaneTabOptions {...props} connectDragSource={keepElement} />}
    </div>
  );
}

/** Here the tab is the handle. */
const keepElement = (element: ReactNode) => element;
