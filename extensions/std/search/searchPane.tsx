/*
 * Shows the search over all diagrams: phrase field, two options, state and a tree of results
 * grouped by document. Query, results and state live in `searchView`; the components hold no copy
 * and read them while rendering. Input goes the other way, through `search`, `setCaseSensitivity`
 * and `setWholeWordOnly`, and the update event signals that there is something new to draw. A
 * click on a result hands the original result object back to `searchView.open`.
 */
import { type ChangeEvent, useEffect, useRef } from 'react';
import { FormInput } from '../../../components/forms/FormInput';
import { PaneHeader } from '../../../components/panes/PaneHeader';
import { PaneInner } from '../../../components/panes/PaneInner';
import { Tree } from '../../../components/tree/Tree';
import { useEvent } from '../../../components/useEvent';
import type { SearchResult } from '../../../contract/search';
import type { Halvek } from '../../../workbench/Halvek';
import type { PaneProps, PaneProvider } from '../../../workbench/panes/PaneProvider';
import type { SearchActivityEvents, SearchState } from '../../../workbench/search/SearchActivityView';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import './searchPane.css';

/**
 * `Pane` is the content with frame and header around it, `PaneContent` the same content alone, so
 * a change to the content shows in both.
 */
export const paneProvider: PaneProvider = {
  getPaneTitle: () => 'Search',
  Pane: SearchActivityPane,
  PaneContent: SearchActivityPane_PaneContent,
};

function SearchActivityPane(props: PaneProps) {
  return (
    <PaneInner classNames="app-layout__full-height-pane search-activity-pane">
      <PaneHeader quarrow={props.quarrow} title="Search" className="pane-header--hero" paneId={props.paneId} />
      <SearchActivityPane_PaneContent {...props} />
    </PaneInner>
  );
}

function SearchActivityPane_PaneContent({ quarrow }: PaneProps) {
  const { searchView } = quarrow;
  const input = useRef<HTMLInputElement>(null);
  // As nothing is kept in React state, fresh results appear only if this event leads to another
  // render.
  useEvent<SearchActivityEvents>(searchView, 'EVENT_GLOBAL_SEARCH_UPDATED');
  useEffect(() => {
    searchView.refresh(); // nobody did while the pane was hidden
    // Focusing is an event because the field belongs to this component and others cannot reach it.
    // The ref is null while no field is mounted, hence the optional calls.
    const subscription = searchView.on('EVENT_GLOBAL_SEARCH_FOCUS_AND_SELECT', () => {
      input.current?.focus();
      input.current?.select();
    });
    // Without this, every time the pane is shown again another listener would stay behind on the
    // longer-lived view.
    return () => subscription.dispose();
  }, [searchView]);

  const { searchQuery, searchState } = searchView.getViewData();
  const { phrase, isCaseSensitive, isWholeWordOnly } = searchQuery;
  // The phrase is the one held by the view and is passed along for highlighting. When it is empty,
  // the missing results are explained by the hint to press Enter rather than by 'No results
  // found.'
  const entries = listEntries(quarrow, phrase);
  return (
    <>
      <div className="search-input search-input--search-activity">
        <FormInput
          elementRef={input}
          className="form-control search-activity-pane-phrase-input"
          placeholder="Search all diagrams ..."
          value={phrase}
          onSubmit={(text) => void searchView.search(text)}
        />
        <SearchOption
          icon="mdi mdi-format-letter-case"
          label="Match Case"
          checked={isCaseSensitive}
          onChange={(checked) => searchView.setCaseSensitivity(checked)}
        />
        <SearchOption
          icon="mdi mdi-format-letter-matches"
          label="Match Whole Word"
          checked={isWholeWordOnly}
          onChange={(checked) => searchView.setWholeWordOnly(checked)}
        />
      </div>
      <div className="pane__content pane__content--treeview pane__content--scroll-vertically">
        <SearchStateText state={searchState} />
        {entries.length === 0 && (
          <p className="search-activity-pane__no-results">{phrase === '' ? 'Press Enter to search.' : 'No results found.'}</p>
        )}
        {entries.length > 0 && (
          <Tree
            quarrow={quarrow}
            viewMediatorId="std/activities/search"
            label="Results"
            entries={entries}
            iconComponent={quarrow.icons.getComponent()}
            onClick={(metadata) => metadata && searchView.open(metadata as SearchResult)}
          />
        )}
      </div>
    </>
  );
}

interface OptionProps {
  icon: string;
  label: string;
  checked: boolean;
  onChange(checked: boolean): void;
}

/**
 * The checkbox is controlled: a click only reports the wanted value, and the mark moves once the
 * parent renders with the new `checked`. The surrounding label makes the icon clickable, and
 * `aria-label` names the box, which has no visible text.
 */
function SearchOption({ icon, label, checked, onChange }: OptionProps) {
  return (
    <label className={checked ? 'search-input__option search-input__option--checked' : 'search-input__option'} title={label}>
      <input
        type="checkbox"
        aria-label={label}
        checked={checked}
        onChange={(event: ChangeEvent<HTMLInputElement>) => onChange(event.currentTarget.checked)}
      />
      <i className={icon} />
    </label>
  );
}

/**
 * Idle shows nothing, 'searching' the spinner, and any other state counts as done.
 */
function SearchStateText({ state }: { state: SearchState }) {
  if (state === 'idle') return null;
  const isSearching = state === 'searching';
  return (
    <span className="search-activity-pane__state" role="status">
      <i className={isSearching ? 'mdi mdi-loading mdi-spin' : 'mdi mdi-check'} /> {isSearching ? 'Searching...' : 'Searching done'}
    </span>
  );
}

function listEntries({ editors, files, searchView }: Halvek, phrase: string): TreeEntry[] {
  // Each uri becomes an expanded entry with its results beneath, in the order of the view. A
  // buffer uri takes its label from the open document, or an empty one if there is none. A result
  // without an excerpt shows its type instead, so 'bpmn:UserTask' reads 'UserTask'. Only results
  // carry `metadata`, which is why the click handler checks for it.
  return [...searchView.getSearchResultsByUri()].map(([uri, results]) => ({
    type: 'file',
    label: files.isBufferProtocol(uri) ? (editors.getEditorDocumentByUri(uri)?.label ?? '') : files.getFilename(uri),
    expanded: true,
    entries: results.map((result) => ({
      type: 'search_result',
      subtype: result.type,
      labelIcon: result.icon,
      label: result.label ?? '',
      labelHighlight: phrase,
      sublabel: result.excerpt ?? result.type?.replace('bpmn:', ''),
      sublabelHighlight: phrase,
      labelTooltip: `Score: ${result.score}`,
      actionTooltip: result.excerpt,
      metadata: result,
    })),
  }));
}
