/*
 * Provides two panes around the same engine tree, one for the explorer and one for an activity of
 * its own. Both are described to the pane system in full, and the placement setting decides at
 * display time which of them appears. They share title, header properties, add button and content,
 * so a change to those shows in both places.
 */
import { PaneHeader } from '../../../components/panes/PaneHeader';
import { PaneInner } from '../../../components/panes/PaneInner';
import type { PaneProps, PaneProvider } from '../../../workbench/panes/PaneProvider';
import { hasOwnActivity } from './placement';
import { TolvaneBrowser } from './TolvaneBrowser';

const title = 'Tolvanes';

/** Among the panes of the explorer. */
export const embeddedPane: PaneProvider = {
  getPaneTitle: () => title,
  // The exact opposite of the condition in `activityPane`: for any value of the setting, one pane
  // is displayed and the other is not.
  shouldBeDisplayed: (_editorDocument, _model, halvek) => !hasOwnActivity(halvek),
  classNames: 'app-layout__connections-pane',
  // When collapsed, only the header remains; the tree is not rendered at all.
  Pane: (props) => (
    <PaneInner classNames="app-layout__full-height-pane">
      <PaneHeader {...getHeaderProps(props)} collapsed={props.collapsed}>
        <AddButton {...props} />
      </PaneHeader>
      {!props.collapsed && <ConnectionsContent {...props} />}
    </PaneInner>
  ),
  PaneContent: ConnectionsContent,
};

/** Alone in an activity of its own. */
export const activityPane: PaneProvider = {
  getPaneTitle: () => title,
  shouldBeDisplayed: (_editorDocument, _model, halvek) => hasOwnActivity(halvek),
  Pane: (props) => (
    <PaneInner>
      <PaneHeader {...getHeaderProps(props)}>
        <AddButton {...props} />
      </PaneHeader>
      <ConnectionsContent {...props} />
    </PaneInner>
  ),
  PaneContent: ConnectionsContent,
};

/**
 * Being a `const` below the providers, this may be used only inside their render functions, which
 * run after the module has loaded.
 */
const getHeaderProps = ({ quarrow, paneId }: PaneProps) => ({ quarrow, paneId, title, className: 'pane-header--hero' });

function AddButton({ quarrow }: PaneProps) {
  return (
    <button
      type="button"
      className="pane-header__icon"
      title="Add engine"
      onClick={quarrow.commands.getClickHandler()('tolvaneBrowser.addEngine')}
    >
      <i className="far fa-plus" />
    </button>
  );
}

/**
 * Must stay a function declaration: the providers above read it as `PaneContent` while the module
 * loads, which works only because declarations are hoisted.
 */
function ConnectionsContent({ quarrow }: PaneProps) {
  return (
    <div className="pane__content pane__content--treeview pane__content--scroll-vertically">
      <TolvaneBrowser quarrow={quarrow} />
    </div>
  );
}
