/*
 * Fills the place of the rows when a list has none, and offers ways out if filters are the reason:
 * partial matching, or a reset of all filters.
 */
import type { Halvek } from '../../../../workbench/Halvek';
import { getListKey } from '../EngineList';
import type { EngineListModel } from '../EngineListModel';

/** Says whether there is nothing, or whether filters hide it. */
export function EmptyList({ quarrow, model }: { quarrow: Halvek; model: EngineListModel }) {
  const { list, refreshedAt, hasFailed, isFiltered } = model;
  // Before the first load and after a failure nobody knows whether the list is empty, so nothing
  // is claimed.
  if (!refreshedAt || hasFailed) return null;
  // Titles are plurals in s: "Process Models" gives "No process model matches the filters".
  const names = list.title.toLowerCase();
  // Partial matching can only help a filter that is a text, not a choice or a range of dates.
  const wantsWholeTexts = !model.filterUsesPartialMatching && Object.values(model.filters).some((filter) => typeof filter === 'string');
  return (
    <div className="engine-list__empty">
      {isFiltered ? `No ${names.slice(0, -1)} matches the filters` : `This engine has no ${names}`}
      {isFiltered && wantsWholeTexts && (
        <button
          type="button"
          className="btn btn-sm btn-secondary"
          title="Filters match whole texts only"
          onClick={() => quarrow.settings.set(getListKey(list, 'filterUsesPartialMatching'), true)}
        >
          Use partial matching
        </button>
      )}
      {isFiltered && (
        <button
          type="button"
          className="btn btn-sm btn-secondary"
          onClick={(event) => quarrow.commands.getClickHandler()(getListKey(list, 'resetFilters'), [model])(event)}
        >
          Reset filters
        </button>
      )}
    </div>
  );
}
