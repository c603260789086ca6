/*
 * Turns a title, header options and content into a pane provider with the frame that the explorer
 * panes share. The title is worked out from the workbench each time it is needed, so it can follow
 * a count or a solution name.
 */
import type { ComponentType } from 'react';
import { PaneHeader } from '../../../components/panes/PaneHeader';
import { PaneInner } from '../../../components/panes/PaneInner';
import type { Halvek } from '../../../workbench/Halvek';
import type { PaneProps, PaneProvider } from '../../../workbench/panes/PaneProvider';

interface ExplorerPane {
  classNames: string;
  getTitle(quarrow: Halvek): string;
  HeaderOptions: ComponentType<PaneProps>;
  PaneContent: ComponentType<PaneProps>;
}

/** The panes of the explorer have a larger header than others and share the height of the area. */
export function createExplorerPane({ classNames, getTitle, HeaderOptions, PaneContent }: ExplorerPane): PaneProvider {
  return {
    getPaneTitle: (_editorDocument, _model, quarrow) => getTitle(quarrow),
    classNames,
    PaneContent,
    Pane(props) {
      // A collapsed pane keeps its header and title, while options and content are unmounted:
      // their effects are cleaned up then and run again when the pane is opened.
      const { quarrow, paneId, collapsed } = props;
      return (
        <PaneInner classNames="app-layout__full-height-pane">
          <PaneHeader quarrow={quarrow} title={getTitle(quarrow)} className="pane-header--hero" paneId={paneId} collapsed={collapsed}>
            {!collapsed && <HeaderOptions {...props} />}
          </PaneHeader>
          {!collapsed && <PaneContent {...props} />}
        </PaneInner>
      );
    },
  };
}
