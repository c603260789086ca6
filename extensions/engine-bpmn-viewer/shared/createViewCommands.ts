/*
 * Builds the table of commands for viewing one kind of diagram: opening its inspector or settings,
 * toggling markers, choosing the detail level and zooming. The names are derived from the kind, so
 * several kinds can register side by side. Commands for markers and levels only write settings;
 * what shows them has to follow the settings. Zooming instead goes to the model of the document
 * that is passed in.
 */
import { waitUntil } from '../../../base/waitUntil';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeViewMediator } from '../../../workbench/tree/TreeViewMediator';
import { dataObjectDetailLevels } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import { type DiagramKind, getDetailLevelSetting } from './DiagramKind';

/** What is read here of the model of a diagram. */
interface ShownDiagram {
  /**
   * The zoom commands do nothing while this is false.
   */
  isReadyForInteraction: boolean;
  selectedElements: { id: string }[];
  setZoom(zoom: number): void;
  zoomToViewport(): void;
  zoomToElements(elementIds: string[]): Promise<void>;
}

/** What the canvas and its inspector show, and where. */
export function createViewCommands(kind: DiagramKind, mayInspect: (halvek: Halvek) => boolean): CommandTable {
  const { documentType, id, title, markers, openSettingsCommand } = kind;
  const chooseLevel = `${title}: Set Data Object Detail Level`;

  /** A hook by which the editor's command of that name reaches diagrams of this kind. */
  const forShownDiagram = (name: string, zoom: (model: ShownDiagram) => unknown): CommandTable => ({
    [`std.editor.${name}.${documentType}`]: {
      async run({ editors }, editorDocument: EditorDocument) {
        // The cast is unchecked: a model of this document type has to offer the members of
        // `ShownDiagram` under these very names, or the commands fail when run.
        const model = (await editors.getEditorDocumentModel(editorDocument)) as unknown as ShownDiagram;
        if (model.isReadyForInteraction) await zoom(model);
      },
    },
  });

  return {
    [`${id}.workbench.openOrFocusInspector`]: {
      search: [`${title}: Open Inspector`, `${title}: Show Inspector`, `${title}: Toggle Inspector`],
      enabled: mayInspect,
      run: showInspector,
    },
    [openSettingsCommand]: {
      search: [`${title}: Open Settings`, `${title}: Show Settings`],
      enabled: mayInspect,
      // The action has to be the one that `createDiagramInspector` gives its settings view.
      run: (halvek) => showInspectorView(halvek, kind, 'show-settings'),
    },
    ...Object.fromEntries(
      markers.map(({ command, search, setting }) => [
        command,
        { search, run: ({ settings }: Halvek) => settings.set(setting, !settings.get(setting)) },
      ]),
    ),
    [`${id}.startSettingDataObjectDetailLevel`]: {
      search: chooseLevel,
      // Choosing a level takes three commands. This one can be searched for and passes on to the
      // one that shows the list; each entry there runs `setDataObjectDetailLevel` with the id of
      // its level. The latter two have no search text, so only the start carries one.
      run: ({ commands }) => commands.executeCommand(`${id}.showDataObjectDetailLevels`),
    },
    [`${id}.showDataObjectDetailLevels`]: {
      // The entries carry the id and not the label, as the id is what the setting stores and what
      // the form and the menu resolve again.
      run({ quickJump }) {
        const command = `${id}.setDataObjectDetailLevel`;
        quickJump.show({
          prompt: `${chooseLevel} ...`,
          entries: dataObjectDetailLevels.map((level) => ({ type: 'command', label: level.label, command, commandArgs: [level.id] })),
        });
      },
    },
    [`${id}.setDataObjectDetailLevel`]: { run: ({ settings }, level: string) => settings.set(getDetailLevelSetting(kind), level) },
    ...forShownDiagram('zoomToActualSize', (model) => model.setZoom(1)),
    ...forShownDiagram('zoomToViewport', (model) => model.zoomToViewport()),
    ...forShownDiagram('zoomToSelectedElement', (model) => model.zoomToElements(model.selectedElements.slice(0, 1).map(({ id }) => id))),
  };
}

/**
 * The order matters. The pane is made visible first, because otherwise its tree might never be
 * registered and the wait would be in vain. Only then can the tree be fetched by its id, and it is
 * asked to wait for the entry whose metadata has the wanted action.
 */
export async function showInspectorView(halvek: Halvek, { inspectorTreeId }: DiagramKind, action: string): Promise<void> {
  showInspector(halvek);
  await waitUntil(() => halvek.views.isRegistered(inspectorTreeId), 'The inspector did not appear.'); // it is loaded when it is first shown
  const tree = halvek.views.getById<TreeViewMediator>(inspectorTreeId);
  await tree.waitForAndSelectEntriesByMetadataFilter((metadata) => metadata?.action === action);
}

const showInspector = ({ panes }: Halvek) => panes.setVisibilityOfPaneAreaByPaneId('inspectors/editor_document_inspector', true);
