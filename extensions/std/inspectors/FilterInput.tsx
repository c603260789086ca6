import { FormInput } from '../../../components/forms/FormInput';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';

interface FilterData {
  filterText: string;
}

/** Stands beside the title of a pane with a table. */
export function FilterInput({ dataFromPaneTabOptions, onChangeDataFromPaneTabOptions }: PaneProps) {
  const { filterText = '' } = (dataFromPaneTabOptions as FilterData | undefined) ?? {};
  return (
    <span className="pane-tab-input__outer">
      <FormInput
        className="pane-tab-input form-control"
        placeholder="Filter, e.g. by name, type, ..."
        htmlAttributes={{ 'aria-label': 'Filter' }}
        value={filterText}
        onChange={(text) => onChangeDataFromPaneTabOptions({ filterText: text } satisfies FilterData)}
      />
    </span>
  );
}

/** Whether a row stays under the filter that the input has reported. */
export function createFilter({ dataFromPaneTabOptions }: PaneProps): (text: string) => boolean {
  const filter = ((dataFromPaneTabOptions as FilterData | undefined)?.filterText ?? '').toLowerCase();
  return (text) => text.toLowerCase().includes(filter);
}
