/*
 * Shows the timing entries of the window as a table with a filter. The entries are fetched and
 * filtered at each render, and nothing here subscribes to new ones, so the table is as current as
 * its last render.
 */
import './inspectors.css';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import { createInspector } from './createInspector';
import { createFilter, FilterInput } from './FilterInput';

export const paneProvider = createInspector({
  title: 'Performance Inspector',
  PaneContent: PerformanceInspector_PaneContent,
  PaneTabOptions: FilterInput,
  // The strict comparison keeps the pane hidden while the setting is unset, and not only when it
  // is false.
  shouldBeDisplayed: (_editorDocument, _model, { settings }) => settings.get('workbench.contributorMode') === true,
  menuId: 'mock/pane-heading-options',
});

/** The timing marks of the window since the start of its host. */
function PerformanceInspector_PaneContent(props: PaneProps) {
  const matches = createFilter(props);
  // Only the label is searched, which is the column "Type": typing 12 finds labels that contain
  // it, not durations.
  const entries = props.quarrow.performance.getRelativeEntries().filter(({ label }) => matches(label));
  return (
    <div className="pane__content pane__content--table">
      <table className="table control-table">
        <thead>
          <tr>
            <th>Type</th>
            <th className="control-table__number">Duration (ms)</th>
            <th className="control-table__number">Time</th>
          </tr>
        </thead>
        <tbody>
          {entries.map(({ label, time, duration }, index) => (
            <tr key={index}>
              <td>{label}</td>
              <td className="control-table__number">{duration}</td>
              <td className="control-table__number">{time}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
