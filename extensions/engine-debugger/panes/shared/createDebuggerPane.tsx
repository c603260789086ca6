/*
 * Builds the pane provider for one name of the pane table. Title, display test and help page come
 * straight from the row, while the content and the text buttons reach the drawing code in
 * paneParts through a dynamic import and are told by name which form to draw.
 */
import { loadView } from '../../../../components/loadView';
import { createPaneProvider } from '../../../../components/panes/createPaneProvider';
import { HelpIcon } from '../../../../components/panes/HelpIcon';
import type { PaneProvider } from '../../../../workbench/panes/PaneProvider';
import { type PaneName, type PaneRow, paneTable } from '../paneTable';

/**
 * Both views call this. The module is evaluated once, so the second call gets the same one.
 */
const loadParts = () => import('./paneParts');
const Content = loadView(async () => (await loadParts()).PaneContent);
const TextButtons = loadView(async () => (await loadParts()).PaneTextButtons);

/** A row of the table as the workbench shows it. */
export function createDebuggerPane(name: PaneName): PaneProvider {
  const [title, shouldBeDisplayed, help]: PaneRow = paneTable[name];
  return createPaneProvider(
    shouldBeDisplayed,
    title,
    (props) => <Content {...props} name={name} />,
    (props) => (
      <>
        <TextButtons {...props} name={name} />
        {help && <HelpIcon quarrow={props.quarrow} id={`bpmn/properties/${help}`} />}
      </>
    ),
  );
}
