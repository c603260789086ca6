import { createPaneProvider } from '../../../../components/panes/createPaneProvider';
import { HelpIcon } from '../../../../components/panes/HelpIcon';
import type { Halvek } from '../../../../workbench/Halvek';
import type { PaneProps, PaneProvider } from '../../../../workbench/panes/PaneProvider';
import { type EngineList, getListDocumentType } from '../EngineList';
import type { EngineListModel } from '../EngineListModel';
import type { FilterPane } from './FilterField';
import { FilterPaneContent } from './FilterPaneContent';

interface SettingsPane {
  name: string;
  Content(props: { quarrow: Halvek; model: EngineListModel }): React.ReactNode;
  helpTextId: string;
}

/** The panes of a list are there while it is focused and its engine online. */
export function registerPanes({ panes }: Halvek, list: EngineList, settingsPane: SettingsPane, filterPanes: FilterPane[]): void {
  const documentType = getListDocumentType(list);
  const isShown: PaneProvider['shouldBeDisplayed'] = (editorDocument, model) =>
    editorDocument?.documentType === documentType && model !== null && editorDocument.metadata.engineIsOnline === true;
  /** A pane starts anew with each list: what was typed for one is not for the next. */
  const createContent = (Content: (props: { quarrow: Halvek; model: EngineListModel }) => React.ReactNode) =>
    function ListPane({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
      return <Content key={editorDocument?.uri} quarrow={quarrow} model={editorDocumentModel as EngineListModel} />;
    };
  const { Content, helpTextId } = settingsPane;
  const Help = ({ quarrow }: PaneProps) => <HelpIcon quarrow={quarrow} id={helpTextId} />;
  const providers: [name: string, paneProvider: PaneProvider][] = [
    [settingsPane.name, createPaneProvider(isShown, `${list.title.replace(/s$/, '')} List Settings`, createContent(Content), Help)],
    ...filterPanes.map(({ name, title, fields }): [string, PaneProvider] => [
      name,
      createPaneProvider(
        isShown,
        title,
        createContent(({ model }) => <FilterPaneContent model={model} fields={fields} />),
      ),
    ]),
  ];
  panes.prependToPaneGroup(
    'right',
    'property',
    providers.map(([name, paneProvider]) =>
      panes.getPaneViaPaneProvider(`tolvaneBrowser/panes/properties/${name}`, `tolvaneBrowser/pane-providers/properties/${name}`, {
        paneProvider,
      }),
    ),
  );
}
