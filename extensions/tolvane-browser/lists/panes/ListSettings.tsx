/*
 * Offers the settings that lists share: a checkbox for partial matching and a button that resets
 * the filters. The button asks the command whether it is enabled, so with the `resetFilters` of
 * `createListCommands` it is greyed out while no filter is set.
 */
import { Checkbox } from '../../../../components/forms/Checkbox';
import { PaneContentContainer } from '../../../../components/panes/PaneInner';
import type { Halvek } from '../../../../workbench/Halvek';
import { getListKey } from '../EngineList';
import type { EngineListModel } from '../EngineListModel';

interface Props {
  quarrow: Halvek;
  model: EngineListModel;
}

export function ListSettings({ quarrow, model }: Props) {
  const command = getListKey(model.list, 'resetFilters');
  return (
    <PaneContentContainer>
      <PartialMatching quarrow={quarrow} model={model} />
      <div className="engine-list-filter__actions">
        <button
          type="button"
          className="btn btn-sm btn-secondary"
          disabled={!quarrow.commands.isCommandEnabled(command, [model])}
          onClick={(event) => quarrow.commands.getClickHandler()(command, [model])(event)}
        >
          Reset all filters
        </button>
      </div>
    </PaneContentContainer>
  );
}

/** Whether the filters match parts of texts, in all lists of this kind. */
export function PartialMatching({ quarrow, model }: Props) {
  // The tick is read from the model while a change goes to the settings, so the model has to
  // follow that setting. The key contains no engine.
  return (
    <Checkbox
      quarrow={quarrow}
      label="Partial Matching"
      checked={model.filterUsesPartialMatching}
      onChange={({ target }) => quarrow.settings.set(getListKey(model.list, 'filterUsesPartialMatching'), target.checked)}
    />
  );
}
