/*
 * Registers the panes beside a list: one for its settings and one for each group of filters. All
 * share one condition for being shown, and each gets the focused document's model through
 * `forFocusedList`. The components are made once, at registration; made anew on each render they
 * would lose their state.
 */
import type { ComponentType } from 'react';
import { loadView } from '../../../../components/loadView';
import { createPaneProvider } from '../../../../components/panes/createPaneProvider';
import { HelpIcon } from '../../../../components/panes/HelpIcon';
import type { Halvek } from '../../../../workbench/Halvek';
import type { PaneProps, PaneProvider } from '../../../../workbench/panes/PaneProvider';
import { type EngineList, getListDocumentType } from '../EngineList';
import type { EngineListModel } from '../EngineListModel';
import type { FilterPane } from './FilterField';

/**
 * Loaded by a dynamic import, so the fields and their controls aren't needed at registration.
 */
const FilterPaneContent = loadView(async () => (await import('./FilterPaneContent')).FilterPaneContent);

type Content = ComponentType<{ quarrow: Halvek; model: EngineListModel }>;

export interface SettingsPane {
  name: string;
  title: string;
  content: Content;
  helpTextId: string;
}

/** The panes of a list are there while it is focused and its engine online. */
export function registerPanes({ panes }: Halvek, list: EngineList, settingsPane: SettingsPane, filterPanes: FilterPane[]): void {
  const documentType = getListDocumentType(list);
  // Anything but `true` hides the panes, also when the metadata says nothing yet about the engine.
  const isShown: PaneProvider['shouldBeDisplayed'] = (editorDocument, model) =>
    editorDocument?.documentType === documentType && model !== null && editorDocument.metadata.engineIsOnline === true;
  const { name, title, content, helpTextId } = settingsPane;
  // Settings come first, then the filters in the given order. Only the settings pane gets a help
  // icon.
  const providers: [name: string, paneProvider: PaneProvider][] = [
    [name, createPaneProvider(isShown, title, forFocusedList(content), createHelp(helpTextId))],
    ...filterPanes.map((pane): [string, PaneProvider] => [
      pane.name,
      createPaneProvider(isShown, pane.title, forFocusedList(createFilters(pane))),
    ]),
  ];
  // Both ids are made from the name alone, without the list, so pane names must be unique across
  // all lists.
  const createPane = ([name, paneProvider]: [string, PaneProvider]) =>
    panes.getPaneViaPaneProvider(`tolvaneBrowser/panes/properties/${name}`, `tolvaneBrowser/pane-providers/properties/${name}`, {
      paneProvider,
    });
  panes.prependToPaneGroup('right', 'property', providers.map(createPane));
}

const createFilters =
  ({ fields }: FilterPane): Content =>
  ({ model }) => <FilterPaneContent model={model} fields={fields} />;

const createHelp =
  (helpTextId: string) =>
  ({ quarrow }: PaneProps) => <HelpIcon quarrow={quarrow} id={helpTextId} />;

/** A pane starts anew with each list: what was typed for one is not for the next. */
const forFocusedList =
  (ListContent: Content) =>
  ({ quarrow, editorDocument, editorDocumentModel }: PaneProps) => (
    <ListContent key={editorDocument?.uri} quarrow={quarrow} model={editorDocumentModel as EngineListModel} />
  );
