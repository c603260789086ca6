/*
 * Renders the settings of a process instance list: its default limit per engine, its filter preset
 * and partial matching. The controls keep no state of their own. They show what the model and the
 * settings hold, and pass each choice to a command or to the model.
 */
import { isEqual } from 'es-toolkit';
import { PaneProperty } from '../../../../components/forms/PaneProperty';
import type { SelectOption } from '../../../../components/forms/SelectPaneProperty';
import { PaneContentContainer } from '../../../../components/panes/PaneInner';
import type { Halvek } from '../../../../workbench/Halvek';
import type { EngineListModel } from '../EngineListModel';
import { PartialMatching } from '../panes/ListSettings';
import { getFilterPresets } from './createFilterPreset';
import type { EditorDocumentProcessInstanceList } from './EditorDocumentProcessInstanceList';

const createOption = (value: string): SelectOption => ({ label: value, value });
/**
 * Options carry texts while the limit is a number, hence String() when looking up the current one
 * and Number() when storing. A limit outside these four, such as 75, matches no option and leaves
 * the field empty.
 */
const limits = ['50', '100', '250', '500'].map(createOption);

export function ProcessInstanceListSettings({ quarrow, model }: { quarrow: Halvek; model: EngineListModel }) {
  const list = model as EditorDocumentProcessInstanceList;
  const presets = getFilterPresets(quarrow);
  // No preset is remembered as chosen: the active one is found by deep comparison with the current
  // filters. Changing a filter by hand therefore clears the selection, and of two presets with
  // equal filters the first is shown. Clearing the field passes null, which resets the filters.
  const active = Object.keys(presets).find((name) => isEqual(presets[name], list.filters));
  return (
    <PaneContentContainer>
      <PaneProperty
        type="select"
        label="Limit"
        options={limits}
        value={limits.find(({ value }) => value === String(list.defaultLimit)) ?? null}
        onChange={(choice) =>
          quarrow.commands.executeCommand('tolvaneBrowser.processInstanceList.setDefaultLimitForEngine', [
            list,
            Number((choice as SelectOption).value),
          ])
        }
      />
      <PaneProperty
        type="select"
        htmlId="process-instance-list-filter-preset-selection"
        label="Preset"
        placeholder="Select preset"
        isClearable
        options={Object.keys(presets).map(createOption)}
        value={active === undefined ? null : createOption(active)}
        onChange={(choice) => void (choice ? list.replaceFilters(presets[(choice as SelectOption).value]!) : list.resetFilters())}
      />
      <PartialMatching quarrow={quarrow} model={list} />
    </PaneContentContainer>
  );
}
