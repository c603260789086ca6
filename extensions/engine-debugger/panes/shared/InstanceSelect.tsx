/*
 * Renders a select for instances, showing a state dot, a name and a date per option, and reports
 * the chosen ID to its owner. It keeps no choice itself: chosenId comes in and onChoose goes out.
 */
import './instanceSelect.css';
import { PaneProperty } from '../../../../components/forms/PaneProperty';
import { getHumanizedDateTime } from '../../../engine-core/shared/dateTimes';

interface InstanceOption {
  /** The id. */
  value: string;
  label: string;
  date?: Date;
  /**
   * Ends up in a class name, so running gives state-badge--running; without a state there is no
   * dot.
   */
  state?: string;
}

interface Props {
  label?: string;
  options: InstanceOption[];
  /**
   * If no option has this ID, the select gets null and shows no choice.
   */
  chosenId?: string | null;
  onChoose(id: string): void;
}

/** Chooses what the other panes show. */
export function InstanceSelect({ label, options, chosenId, onChoose }: Props) {
  return (
    <PaneProperty
      type="select"
      label={label}
      options={options}
      value={options.find(({ value }) => value === chosenId) ?? null}
      formatOptionLabel={({ label: name, date, state }: InstanceOption) => (
        <span className="instance-option">
          {state && <span className={`state-dot state-badge--${state}`} title={state} />}
          <span className="instance-option__texts">
            {name}
            <span className="text-muted">{getHumanizedDateTime(date)}</span>
          </span>
        </span>
      )}
      onChange={(option) => onChoose((option as InstanceOption).value)}
    />
  );
}
