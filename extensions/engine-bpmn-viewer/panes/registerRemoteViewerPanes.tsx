/*
 * Turns each row of paneTable into a pane provider and registers the panes in the 'property' group
 * on the right. Titles and display tests come straight from the table, while the components that
 * draw are loaded on demand.
 */
import { loadView } from '../../../components/loadView';
import { createPaneProvider } from '../../../components/panes/createPaneProvider';
import { HelpIcon } from '../../../components/panes/HelpIcon';
import type { Halvek } from '../../../workbench/Halvek';
import type { PaneProvider } from '../../../workbench/panes/PaneProvider';
import { type PaneName, type PaneRow, paneTable } from './paneTable';

/**
 * Both views below go through this import; the module is evaluated once and shared between them.
 */
const loadParts = () => import('./paneParts');
const Content = loadView(async () => (await loadParts()).PaneContent);
const TextButtons = loadView(async () => (await loadParts()).PaneTextButtons);

/** Their providers have always had another name. */
const longNames: PaneName[] = ['ProcessDefinitionInfo', 'ProcessDefinitionProcesses', 'ProcessModelInfo', 'ProcessModelStartEvents'];

/** In front of the panes that the group has already. */
export function registerRemoteViewerPanes({ panes }: Halvek): void {
  panes.prependToPaneGroup(
    'right',
    'property',
    (Object.keys(paneTable) as PaneName[]).map((name) => {
      // Only the provider id gets the suffix: ProcessModelInfo is registered as pane
      // ProcessModelInfo with the provider ProcessModelInfoPane.
      const providerName = longNames.includes(name) ? `${name}Pane` : name;
      return panes.getPaneViaPaneProvider(`RemoteBpmnViewer/panes/${name}`, `RemoteBpmnViewer/pane-providers/${providerName}`, {
        paneProvider: createViewerPane(name),
      });
    }),
  );
}

function createViewerPane(name: PaneName): PaneProvider {
  // Rows with only two entries leave `help` undefined, and their pane gets no help icon.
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
