/*
 * Draws the form for the settings shared by the viewers: a select for the data object detail level
 * and a checkbox per entry of the markers list. Values are read from the settings during render
 * and written straight back on change, with no copy in component state.
 */
import { Checkbox } from '../../../components/forms/Checkbox';
import { PaneProperty } from '../../../components/forms/PaneProperty';
import type { SelectOption } from '../../../components/forms/SelectPaneProperty';
import { useEvent } from '../../../components/useEvent';
import type { Halvek } from '../../../workbench/Halvek';
import { dataObjectDetailLevels, getDataObjectDetailLevel } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import { detailLevelSetting, markers } from '../markers';

const levels = dataObjectDetailLevels.map(({ id, label }) => ({ value: id, label }));

/** They hold for every viewer. */
export function RemoteViewerSettingsView({ quarrow }: { quarrow: Halvek }) {
  const { settings } = quarrow;
  // Without local state, the form relies on this event to show a setting that was changed
  // elsewhere, for example through the menu.
  useEvent(settings, 'EVENT_SETTINGS_CHANGED');
  // Resolved to a level first, because the select needs the matching option object and not the
  // stored value.
  const currentLevel = getDataObjectDetailLevel(settings.get(detailLevelSetting));
  return (
    <div className="default_document_inspector remote-bpmn-viewer-inspector__list">
      <PaneProperty
        type="select"
        label="Data Object Detail Level"
        className="form-group remote-bpmn-viewer-inspector__level"
        options={levels}
        value={levels.find(({ value }) => value === currentLevel.id)}
        onChange={(option) => settings.set(detailLevelSetting, (option as SelectOption).value)}
      />
      {markers.map(({ label, setting }) => (
        <div key={setting} className="form-group">
          <Checkbox
            quarrow={quarrow}
            label={label}
            checked={settings.get(setting)}
            onChange={({ target }) => settings.set(setting, target.checked)}
          />
        </div>
      ))}
    </div>
  );
}
