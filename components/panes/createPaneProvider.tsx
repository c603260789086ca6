import type { ComponentType } from 'react';
import type { PaneProps, PaneProvider } from '../../workbench/panes/PaneProvider';
import { PaneHeader } from './PaneHeader';
import { PaneInner } from './PaneInner';

/**
 * A pane with the usual header. It is shown under a condition of its own or for one type of documents; the option icons stand at the end of
 * the header.
 */
export function createPaneProvider(
  displayCondition: Required<PaneProvider>['shouldBeDisplayed'] | string,
  title: PaneProvider['getPaneTitle'] | string,
  PaneContent: ComponentType<PaneProps>,
  HeaderOptions?: ComponentType<PaneProps>,
): PaneProvider {
  const getPaneTitle = typeof title === 'function' ? title : () => title;
  return {
    getPaneTitle,
    PaneContent,
    shouldBeDisplayed:
      typeof displayCondition === 'function'
        ? displayCondition
        : (editorDocument) => Boolean(editorDocument) && editorDocument!.documentType === displayCondition,
    Pane(props) {
      const { quarrow, paneId, collapsed, editorDocument, editorDocumentModel } = props;
      return (
        <PaneInner>
          <PaneHeader
            quarrow={quarrow}
            title={getPaneTitle(editorDocument, editorDocumentModel, quarrow)}
            paneId={paneId}
            collapsed={collapsed}
          >
            {HeaderOptions && <HeaderOptions {...props} />}
          </PaneHeader>
          {collapsed !== true && <PaneContent {...props} />}
        </PaneInner>
      );
    },
  };
}
