/*
 * Form for one step of the board, with its texts, type, lane and kinds of waste. It holds no draft
 * of its own: every change goes straight through edit, and the new values come back in the step
 * property. Fields change the step through updateStep, checkboxes through toggleWaste.
 */
import { useId } from 'react';
import type { Board, Lane, Step } from './board';
import { toggleWaste, updateStep } from './editBoard';
import { getStepType, STEP_TYPES, WASTE_TYPES } from './kinds';
import { CanvasField } from './shared/CanvasField';
import { CanvasButton } from './shared/CanvasPage';
import type { CanvasProps } from './shared/CanvasType';

interface Props {
  step: Step;
  lanes: Lane[];
  edit: CanvasProps<Board>['edit'];
  /**
   * Left to the owner, which has to clear its selection along with the removal.
   */
  deleteStep(): void;
}

export function StepPanel({ step, lanes, edit, deleteStep }: Props) {
  // Applies the change to the board that edit hands in, not to the one rendered, and finds the
  // step by id. Only the fields named in the change are replaced.
  const update = (change: Partial<Step>) => edit((board) => updateStep(board, step.id, change));
  // The title asks for focus while it is empty, as it is in a new step. Lane ids are numbers but
  // select values are strings, hence the conversion both ways. A step moved to another lane keeps
  // its column.
  return (
    <aside className="canvas-card makigami__panel">
      <h2>Schritt bearbeiten</h2>
      <CanvasField
        label="Titel"
        placeholder="Schritt-Titel..."
        value={step.title}
        isFocused={!step.title}
        onChange={(title) => update({ title })}
      />
      <Select
        label="Typ"
        value={getStepType(step.type).key}
        options={STEP_TYPES.map(({ key, label }) => [key, label])}
        onChange={(type) => update({ type })}
      />
      <CanvasField
        label="Medium"
        placeholder="z.B. E-Mail, Telefon, System..."
        value={step.medium}
        onChange={(medium) => update({ medium })}
      />
      <CanvasField label="Dauer" placeholder="z.B. 5 min, 2 Tage..." value={step.duration} onChange={(duration) => update({ duration })} />
      <Select
        label="Lane"
        value={String(step.laneId)}
        options={lanes.map(({ id, name }) => [String(id), name])}
        onChange={(laneId) => update({ laneId: Number(laneId) })}
      />
      <fieldset className="form-group makigami__panel-waste">
        <legend>Verschwendung (Muda)</legend>
        {WASTE_TYPES.map(({ key, icon, label }) => (
          <label key={key} className="checkbox">
            <input type="checkbox" checked={step.waste.includes(key)} onChange={() => edit((board) => toggleWaste(board, step.id, key))} />
            <i className={icon} /> {label}
          </label>
        ))}
      </fieldset>
      <CanvasField
        label="Notizen"
        placeholder="Anmerkungen zum Schritt..."
        rows={3}
        value={step.notes}
        onChange={(notes) => update({ notes })}
      />
      <CanvasButton icon="far fa-trash" onClick={deleteStep}>
        Schritt entfernen
      </CanvasButton>
    </aside>
  );
}

interface SelectProps {
  label: string;
  value: string;
  /**
   * The value comes first and must be unique, as it is also the key; the label is what the user
   * reads.
   */
  options: [value: string, label: string][];
  onChange(value: string): void;
}

function Select({ label, value, options, onChange }: SelectProps) {
  // Ties the label to its select with an id that stays unique when the panel shows several of
  // them.
  const id = useId();
  return (
    <div className="form-group">
      <label htmlFor={id}>{label}</label>
      <select id={id} className="select__control" value={value} onChange={(event) => onChange(event.currentTarget.value)}>
        {options.map(([key, text]) => (
          <option key={key} value={key}>
            {text}
          </option>
        ))}
      </select>
    </div>
  );
}
