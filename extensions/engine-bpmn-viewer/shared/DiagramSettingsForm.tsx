/*
 * Draws the settings of one kind of diagram as a form: a select for the data object detail level
 * and a checkbox for each marker of the kind. The values are read from the settings of the
 * workbench at each rendering and written straight back on a change, so the form holds no copy and
 * needs no saving step.
 */
import './diagramInspector.css';
import { Checkbox } from '../../../components/forms/Checkbox';
import { PaneProperty } from '../../../components/forms/PaneProperty';
import type { SelectOption } from '../../../components/forms/SelectPaneProperty';
import { useEvent } from '../../../components/useEvent';
import type { Halvek } from '../../../workbench/Halvek';
import { dataObjectDetailLevels, getDataObjectDetailLevel } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import { type DiagramKind, getDetailLevelSetting, type Marker } from './DiagramKind';

/**
 * Asks for no more of a kind than the form reads, so a caller can pass an object that is not a
 * whole `DiagramKind`.
 */
export type SettingsKind = Pick<DiagramKind, 'id'> & { markers: Pick<Marker, 'label' | 'setting'>[] };

/**
 * The select wants `value` where a level has `id`. Built once, as the levels do not depend on the
 * settings.
 */
const levels = dataObjectDetailLevels.map(({ id, label }) => ({ value: id, label }));

/** What all diagrams of a kind show; every change holds at once. */
export function DiagramSettingsForm({ quarrow, kind, heading }: { quarrow: Halvek; kind: SettingsKind; heading: string }) {
  const detailLevelSetting = getDetailLevelSetting(kind);
  const { settings } = quarrow;
  // Nothing here is React state, so changes made elsewhere, such as in a menu, reach the form
  // through this event.
  useEvent(settings, 'EVENT_SETTINGS_CHANGED');
  const currentLevel = getDataObjectDetailLevel(settings.get(detailLevelSetting));
  return (
    <div className="diagram-settings-form">
      <h2>{heading}</h2>
      <PaneProperty
        type="select"
        label="Data Object Detail Level"
        className="form-group diagram-settings-form__level"
        options={levels}
        value={levels.find(({ value }) => value === currentLevel.id)}
        onChange={(option) => settings.set(detailLevelSetting, (option as SelectOption).value)}
      />
      {kind.markers.map(({ label, setting }) => (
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
