/*
 * Builds the notifications page of the labs, with a title bar over an explanation and a list of
 * examples. Both buttons in the title bar go through launch(), which opens random notifications
 * from the same examples module that fills the list. The list is drawn by the shared Examples
 * component, which gets the page's own props together with the notification kind and the wrapped
 * examples.
 */
import { EditorTitle, EditorTitleLeft, EditorTitleRight } from '../../../components/frame/EditorFrame';
import { EditorTitleDropdown, EditorTitleIcon } from '../../../components/frame/editorTitleItems';
import { Examples } from '../examples/Examples';
import { notificationKind } from '../examples/kinds';
import { notificationExamples, openRandomNotification } from '../examples/notifications';
import { Page, type PageProps } from './Page';

/**
 * Wrapped once when the module loads, so Examples gets the same array on every render.
 */
const examples = notificationExamples.map((data) => ({ data }));

export function NotificationsPage(props: PageProps) {
  const { quarrow } = props;
  // The calls follow one another within a single click: launch(5) asks for five notifications and
  // does not wait for one to close.
  const launch = (amount: number) => {
    for (let count = 0; count < amount; count++) openRandomNotification(quarrow);
  };
  return (
    <>
      <EditorTitle>
        <EditorTitleLeft>
          <EditorTitleIcon quarrow={quarrow} icon="fad fa-globe" />
          <EditorTitleDropdown
            quarrow={quarrow}
            label="Introduction"
            sublabel="Notifications"
            menuId="contributor-labs/notifications/editor-title"
          />
        </EditorTitleLeft>
        <EditorTitleRight>
          <button type="button" className="btn btn-sm btn-secondary" onClick={() => launch(1)}>
            Launch random
          </button>
          <button type="button" className="btn btn-sm btn-secondary" onClick={() => launch(5)}>
            Launch multiple
          </button>
        </EditorTitleRight>
      </EditorTitle>
      <Page>
        <p>Notifications tell the user something outside of the current context.</p>
        <p>For example: an extension has crashed, an update is available or there is an urgent message.</p>
        <p>They are not modal and need no immediate action.</p>
        <p>
          Results and errors of what the user is doing right now, such as a search without results, invalid input or a completed operation,
          belong inside the window or component where it happens.
        </p>
        <hr />
        <div className="labs-page__heading">
          <h2>Examples</h2>
        </div>
        <Examples {...props} kind={notificationKind} examples={examples} />
      </Page>
    </>
  );
}
