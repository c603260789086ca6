import type { ComponentType } from 'react';
import { PaneHeader } from '../../../components/panes/PaneHeader';
import { PaneInner } from '../../../components/panes/PaneInner';
import type { PaneProps, PaneProvider } from '../../../workbench/panes/PaneProvider';

interface Inspector {
  title: string;
  PaneContent: ComponentType<PaneProps>;
  /** Beside the tab, or in the header. */
  PaneTabOptions?: ComponentType<PaneProps>;
  shouldBeDisplayed?: PaneProvider['shouldBeDisplayed'];
  /** Of the header. */
  menuId?: string;
}

/** A tab below the documents. It can also be dragged to a place beside them, and by its title back again. */
export function createInspector({ title, menuId, ...parts }: Inspector): PaneProvider {
  const { PaneContent, PaneTabOptions } = parts;
  return {
    ...parts,
    getPaneTitle: () => title,
    Pane(props) {
      const { quarrow, paneId, collapsed, connectDragSource } = props;
      return (
        <PaneInner>
          <PaneHeader
            quarrow={quarrow}
            title={connectDragSource(<span>{title}</span>)}
            paneId={paneId}
            collapsed={collapsed}
            menuId={menuId}
          >
            {PaneTabOptions && <PaneTabOptions {...props} />}
          </PaneHeader>
          {!collapsed && <PaneContent {...props} />}
        </PaneInner>
      );
    },
  };
}
