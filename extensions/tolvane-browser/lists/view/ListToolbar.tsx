/*
 * Holds the two bars above a list: the toolbar with export, refresh, the switches and the user
 * menu, and the title with progress, bulk actions, limit and filters. Both read the model at each
 * drawing and keep no state of their own. Changes leave by three ways: commands, the settings, or
 * direct calls to the model for cancelling and for the limit. What is offered depends on the list,
 * by isLimited and bulkActions, and on what the engine supports.
 */
import { Checkbox } from '../../../../components/forms/Checkbox';
import {
  EditorTitle,
  EditorTitleLeft,
  EditorTitleRight,
  EditorToolbar,
  EditorToolbarLeft,
  EditorToolbarRight,
} from '../../../../components/frame/EditorFrame';
import { EditorTitleIcon, EditorTitleText } from '../../../../components/frame/editorTitleItems';
import { EditorToolbarButton, EditorToolbarMenu } from '../../../../components/frame/editorToolbarItems';
import { openMenuBelow } from '../../../../components/menus/openMenu';
import type { Halvek } from '../../../../workbench/Halvek';
import { getHumanizedTimeAndOmitDateForToday } from '../../../engine-core/shared/dateTimes';
import { ListLoadingIndicator } from '../../../engine-core/shared/ListLoadingIndicator';
import { getListDocumentType, getListKey, getListSlug } from '../EngineList';
import type { EngineListModel } from '../EngineListModel';
import { getFilterMenuId } from '../menus';

interface Props {
  quarrow: Halvek;
  model: EngineListModel;
}

/**
 * The switch for the counter appears just where it has an effect: the list must be limited and the
 * engine must let the count be turned on and off. It is locked while loading. Auto Refresh is
 * written to the settings, yet its check mark is read from the model, so the model has to follow
 * the setting. Until the engine info is there, authorityUrl is undefined, and the user menu then
 * offers no more than the root access token.
 */
export function ListToolbar({ quarrow, model }: Props) {
  const { list, engineUrl } = model;
  const { commands, engines, settings } = quarrow;
  return (
    <EditorToolbar>
      <EditorToolbarLeft>
        <EditorToolbarButton
          quarrow={quarrow}
          label="Export as..."
          icon="fad fa-file-export"
          command={`std.editor.showExportDialog.${getListDocumentType(list)}`}
          commandArgs={[model]}
        />
        <span className="editor-toolbar__item" title="Last updated at">
          <span>
            <span className="engine-list__update-label">Last updated at: </span>
            {getHumanizedTimeAndOmitDateForToday(model.refreshedAt) || '--'}
          </span>
        </span>
      </EditorToolbarLeft>
      <EditorToolbarRight>
        {list.isLimited && engines.engineSupportsExplicitQueryCountEnabling(engineUrl) && (
          <span className="editor-toolbar__item">
            <Checkbox
              quarrow={quarrow}
              label="Counter"
              checked={model.showCount}
              disabled={model.isLoading}
              onChange={({ target }) => commands.executeCommand(getListKey(list, 'setShowCount'), [model, target.checked])}
            />
          </span>
        )}
        <span className="editor-toolbar__item">
          <Checkbox
            quarrow={quarrow}
            label="Auto Refresh"
            checked={model.autoRefresh}
            onChange={({ target }) => settings.set(getListKey(list, 'autoRefresh'), target.checked)}
          />
        </span>
        <EditorToolbarButton
          quarrow={quarrow}
          label="Refresh"
          icon="far fa-sync-alt"
          command={`tolvaneBrowser.refresh${list.kind}`}
          commandArgs={[model]}
        />
        <EditorToolbarMenu
          quarrow={quarrow}
          menuId="tolvane-browser/user-list/logged-in-users"
          menuArgs={[{ engineUrl, authorityUrl: model.engineInfo?.authorityAddress }]}
          icon="tolvaneBrowser/landing-page/user-selection"
          label={engines.getCurrentActiveUser(engineUrl)?.displayName ?? 'Not logged in'}
        />
      </EditorToolbarRight>
    </EditorToolbar>
  );
}

/** Nothing can be done with checked rows that the user does not see. */
export function ListTitle({ quarrow, model, hidesRows }: Props & { hidesRows?: boolean }) {
  const { list, rows } = model;
  const { commands } = quarrow;
  // The indicator also stays during a reload that follows a success. After a failure it is hidden
  // until loading starts again, so that an old count is not taken for a fresh one.
  const isLoadingOrLoaded = model.loadingState === 'loading' || (model.refreshedAt !== null && !model.hasFailed);
  // Bulk actions need both visible rows and an enabled command. Apply Limit becomes available once
  // more rows are there than the default: with a default of 50, one use of "Show 100 more" can
  // bring 150 rows, and the button leads back to 50.
  return (
    <EditorTitle>
      <EditorTitleLeft>
        <EditorTitleIcon
          quarrow={quarrow}
          icon={`tolvaneBrowser/document/${getListSlug(list)}/HeroIcon`}
          className="tolvane__browser--hero-icon"
        />
        <EditorTitleText label={list.title} sublabel={model.engineName} />
      </EditorTitleLeft>
      <EditorTitleRight>
        <div className="engine-list__progress">
          {isLoadingOrLoaded && <ListLoadingIndicator loadingState={model.loadingState} counter={countRows(quarrow, model)} />}
          {model.isLoading && (
            <button type="button" className="btn btn-sm btn-secondary engine-list__cancel" onClick={() => model.cancelLoading()}>
              Cancel
            </button>
          )}
        </div>
        {list.bulkActions.map(([label, command]) => (
          <button
            key={command}
            type="button"
            className="btn btn-sm btn-secondary"
            disabled={hidesRows || !commands.isCommandEnabled(command, [model])}
            onClick={(event) => commands.getClickHandler()(command, [model])(event)}
          >
            {label}
          </button>
        ))}
        {list.isLimited && (
          <button
            type="button"
            className="btn btn-sm btn-secondary engine-list__limit"
            disabled={rows.length <= model.defaultLimit}
            onClick={() => void model.resetLimit()}
          >
            Apply Limit
          </button>
        )}
        <FiltersButton model={model} />
      </EditorTitleRight>
    </EditorTitle>
  );
}

/** Folded rows count, too: an engine tells how many there are with them. */
function countRows({ engines }: Halvek, model: EngineListModel): string | undefined {
  // Rows include the children within groups, while groups has one entry for each top row. The two
  // lengths therefore differ as soon as a group has children.
  const { list, rows, groups, totalCount, engineUrl } = model;
  // An engine without the switch is treated as always counting, so showCount matters just for
  // those that have it.
  const isCounted = list.isLimited && (model.showCount || !engines.engineSupportsExplicitQueryCountEnabling(engineUrl));
  // Without a count and without further rows there is nothing to add, so the indicator gets no
  // counter.
  if (!isCounted && !model.mayHaveMore) return undefined;
  // With 50 rows and a total of 1200 this reads "50 / 1200", or "50 / N/A" while the total is
  // unknown. Uncounted lists that may go on read "first 50".
  const count = isCounted ? `${rows.length} / ${totalCount ?? 'N/A'}` : `first ${rows.length}`;
  // 40 groups with 50 rows in all give "50 / 1200 with sub-processes".
  return groups.length < rows.length ? `${count} with sub-processes` : count;
}

/** Tells how many filters are in force, also while their panes are hidden. */
function FiltersButton({ model }: { model: EngineListModel }) {
  // Counts the keys, so a filter must be removed from the object to be no longer counted; at 0 the
  // number is not shown.
  const count = Object.keys(model.filters).length;
  return (
    <button
      type="button"
      className="btn btn-sm btn-secondary"
      aria-haspopup="menu"
      onClick={(event) => openMenuBelow(event, getFilterMenuId(model.list), [model])}
    >
      Filters {count > 0 && <span className="engine-list__filter-count">{count}</span>} <i className="fal fa-chevron-down" />
    </button>
  );
}
