/*
 * Lays out a whole window: the bars, the pane areas around the editors, and the hosts for what
 * lies above them, such as menus and dialogs. The parts get the one quarrow object and read from
 * it what they need. This component itself listens just for the pane layout and the theme. The
 * splitters are nested, the left one around the right one and that around the bottom one, so the
 * bottom pane lies between the side panes.
 */
import '../icons.css';
import '../styles/tokens.css';
import '../styles/workbench.css';
import '../styles/pages.css';
import { useLayoutEffect } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { ErrorBoundary } from '../ErrorBoundary';
import type { PerformRole } from '../menus/MenuEntries';
import { MenuHost } from '../menus/MenuHost';
import { Tooltips } from '../menus/Tooltips';
import { useEvent } from '../useEvent';
import { useEventValue } from '../useEventValue';
import { ActivityBar } from './ActivityBar';
import { BottomPaneArea } from './BottomPaneArea';
import { DialogHost } from './DialogHost';
import { EditorArea } from './EditorArea';
import { MenuBar } from './MenuBar';
import { NotificationHost } from './NotificationHost';
import { PaneAreaSplitter } from './PaneAreaSplitter';
import { QuickJumpHost } from './QuickJumpHost';
import { SidePaneArea } from './SidePaneArea';
import { StatusBar } from './StatusBar';

interface Props {
  quarrow: Halvek;
  /** Does what a menu entry asks of the desktop: copy, zoom, full screen. */
  performRole?: PerformRole;
}

/** Everything that a window shows. */
export function HalvekView({ quarrow, performRole }: Props) {
  // Only the exact name 'dark' adds the dark class here, while useTheme writes any name to the
  // root element.
  const isDark = useTheme(quarrow) === 'dark';
  // The event only causes a new render; the layout itself is read on the next line.
  useEvent(quarrow.panes, 'EVENT_PANE_LAYOUT_UPDATED');
  // A hidden pane is not mounted at all, but its splitter stays. The editor area thus keeps its
  // position in the tree when a pane opens or closes. Each pane sits in an error boundary of its
  // own, so that a failure while drawing one need not take the rest of the window along.
  const { left, right, bottom } = quarrow.panes.getViewData();
  return (
    <div className={isDark ? 'halvek halvek-theme--dark' : 'halvek'}>
      <MenuBar quarrow={quarrow} />
      <div className="app-layout">
        <ActivityBar quarrow={quarrow} />
        <PaneAreaSplitter quarrow={quarrow} area="left">
          {left.visible && (
            <ErrorBoundary>
              <SidePaneArea quarrow={quarrow} area="left" />
            </ErrorBoundary>
          )}
          <PaneAreaSplitter quarrow={quarrow} area="right">
            <PaneAreaSplitter quarrow={quarrow} area="bottom">
              <EditorArea quarrow={quarrow} />
              {bottom.visible && (
                <ErrorBoundary>
                  <BottomPaneArea quarrow={quarrow} />
                </ErrorBoundary>
              )}
            </PaneAreaSplitter>
            {right.visible && (
              <ErrorBoundary>
                <SidePaneArea quarrow={quarrow} area="right" />
              </ErrorBoundary>
            )}
          </PaneAreaSplitter>
        </PaneAreaSplitter>
      </div>
      <StatusBar quarrow={quarrow} />
      <NotificationHost quarrow={quarrow} />
      <QuickJumpHost quarrow={quarrow} />
      <DialogHost quarrow={quarrow} />
      <MenuHost quarrow={quarrow} performRole={performRole} />
      <Tooltips />
    </div>
  );
}

const settingsEvents = ['EVENT_SETTINGS_CHANGED', 'EVENT_SETTINGS_MERGED'] as const;

/** On the root element the theme holds for menus and dialogs too. */
function useTheme(quarrow: Halvek): string {
  const theme = useEventValue(quarrow.settings, settingsEvents, () => quarrow.settings.get<string>('workbench.theme'));
  // A layout effect runs before the browser paints, so the root element changes in the same frame
  // as the class in HalvekView. With a plain effect the old and the new theme could show together
  // for a moment.
  useLayoutEffect(() => {
    document.documentElement.dataset.theme = theme;
  }, [theme]);
  return theme;
}
