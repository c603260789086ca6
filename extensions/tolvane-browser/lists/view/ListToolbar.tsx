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
import { EditorToolbarButton, EditorToolbarItem, EditorToolbarMenu } from '../../../../components/frame/editorToolbarItems';
import { openContextMenu } from '../../../../components/menus/openMenu';
import type { Halvek } from '../../../../workbench/Halvek';
import { getHumanizedTimeAndOmitDateForToday } from '../../../engine-core/shared/dateTimes';
import { ListLoadingIndicator } from '../../../engine-core/shared/ListLoadingIndicator';
import { getListDocumentType, getListKey, getListSlug } from '../EngineList';
import type { EngineListModel } from '../EngineListModel';
import { EditorDocumentProcessInstanceList } from '../process-instances/EditorDocumentProcessInstanceList';

interface Props {
  quarrow: Halvek;
  model: EngineListModel;
}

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
        <EditorToolbarItem quarrow={quarrow} label={`Last updated at: ${getHumanizedTimeAndOmitDateForToday(model.refreshedAt) || '--'}`} />
      </EditorToolbarLeft>
      <EditorToolbarRight>
        {list.hasCounter && engines.engineSupportsExplicitQueryCountEnabling(engineUrl) && (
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

export function ListTitle({ quarrow, model }: Props) {
  const { list, rows, totalCount } = model;
  const { commands, engines } = quarrow;
  const isCounted = list.hasCounter && (model.showCount || !engines.engineSupportsExplicitQueryCountEnabling(model.engineUrl));
  const isLoadingOrLoaded = model.loadingState === 'loading' || (model.refreshedAt !== null && !model.hasFailed);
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
        {isLoadingOrLoaded && (
          <ListLoadingIndicator
            loadingState={model.loadingState}
            counter={isCounted ? `${rows.length} / ${totalCount ?? 'N/A'}` : undefined}
          />
        )}
        {list.bulkActions.map(([label, command]) => (
          <button
            key={command}
            type="button"
            className="btn btn-sm btn-secondary"
            disabled={!commands.isCommandEnabled(command, [model])}
            onClick={(event) => commands.getClickHandler()(command, [model])(event)}
          >
            {label}
          </button>
        ))}
        {model instanceof EditorDocumentProcessInstanceList && <LimitAndFilters model={model} />}
      </EditorTitleRight>
    </EditorTitle>
  );
}

function LimitAndFilters({ model }: { model: EditorDocumentProcessInstanceList }) {
  return (
    <>
      <button
        type="button"
        className="btn btn-sm btn-secondary"
        disabled={model.rows.length <= model.processInstanceLimitDefault}
        onClick={() => void model.resetProcessInstanceLimit()}
      >
        Apply Limit
      </button>
      <button
        type="button"
        className="btn btn-sm btn-secondary"
        aria-haspopup="menu"
        onClick={(event) => openContextMenu(event, 'tolvane-browser/process-instance-list/filter-menu', [model])}
      >
        Filters <i className="fal fa-chevron-down" />
      </button>
    </>
  );
}
