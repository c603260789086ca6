/*
 * Folds seven events of the editors, the panes, the settings and the solution into a single event
 * without data. All the wiring happens in the constructor, so the four mediators have to exist
 * before it runs.
 */
import { AbstractEmitter } from '../base/AbstractEmitter';
import type { EditorMediator } from './editors/EditorMediator';
import type { PaneMediator } from './panes/PaneMediator';
import type { SettingsMediator } from './settings/SettingsMediator';
import type { SolutionMediator } from './solution/SolutionMediator';

interface ContentUpdateEvents {
  EVENT_CONTENT_UPDATE: [];
}

/** Tells menus and bars that something changed which their items may depend on. */
export class EditorsPanesSettingsSolutionEventMediator extends AbstractEmitter<ContentUpdateEvents> {
  constructor(panes: PaneMediator, editors: EditorMediator, settings: SettingsMediator, solution: SolutionMediator) {
    super();
    // Drops whatever the sources pass along: a listener learns only that something changed and has
    // to read the current state itself.
    const announce = () => this.emit('EVENT_CONTENT_UPDATE');
    editors.on('EVENT_EDITOR_AREA_FOCUS_UPDATED', announce);
    editors.on('EVENT_EDITOR_AREA_LAYOUT_UPDATED', announce);
    editors.on('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', announce);
    editors.on('EVENT_EDITOR_DOCUMENT_METADATA_UPDATED', announce);
    panes.on('EVENT_PANE_LAYOUT_UPDATED', announce);
    settings.on('EVENT_SETTINGS_CHANGED', announce);
    solution.on('EVENT_SOLUTION_CHANGED', announce);
  }
}
