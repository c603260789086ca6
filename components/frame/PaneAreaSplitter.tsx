import { type ReactNode, useEffect, useRef } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { SplitterLayout } from '../layout/SplitterLayout';

const splitters = {
  left: { primaryIndex: 1, secondaryDefaultSize: 270, secondaryMinSize: 120, primaryMinSize: 240 },
  right: { primaryIndex: 0, secondaryDefaultSize: 270, secondaryMinSize: 160, primaryMinSize: 240 },
  // the size of this area is a share of the height
  bottom: { primaryIndex: 0, secondaryDefaultSize: 30, secondaryMinSize: 8, primaryMinSize: 15, vertical: true, percentage: true },
};

/** Keeps a pane area beside the rest of the window at the size that the pane service holds, and tells it what the user drags. */
export function PaneAreaSplitter({ quarrow, area, children }: { quarrow: Halvek; area: keyof typeof splitters; children: ReactNode }) {
  const layout = useRef<SplitterLayout>(null);
  const { panes } = quarrow;
  const getSize = () => panes.getViewData()[area].sizeInPixels;
  useEffect(() => {
    const takeSize = () => layout.current?.setSecondaryPaneSize(panes.getViewData()[area].sizeInPixels);
    const subscriptions = [panes.on('EVENT_PANE_SIZE_UPDATED', takeSize), panes.on('EVENT_PANE_LAYOUT_UPDATED', takeSize)];
    return () => {
      for (const subscription of subscriptions) subscription.dispose();
    };
  }, [panes, area]);
  return (
    <SplitterLayout
      {...splitters[area]}
      customClassName={`pane-area-splitter--${area}`}
      secondaryInitialSize={getSize()}
      initMediator={(splitter) => {
        layout.current = splitter;
      }}
      onSecondaryPaneSizeChange={(size) => size !== getSize() && panes.updatePaneAreaSize(area, size)}
    >
      {children}
    </SplitterLayout>
  );
}
