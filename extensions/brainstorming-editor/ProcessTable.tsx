/*
 * Shows the processes as an editable table. A row sends its changes as functions through `edit`,
 * which apply them to the process with its id. Sorting belongs to the view alone: a click on a
 * heading works out an order of ids once, and later renders follow these ids instead of the
 * current values. So a row stays in its place while it is rated, and the content keeps its own
 * order.
 */
import { useState } from 'react';
import { CanvasField } from '../makigami-editor/shared/CanvasField';
import { CanvasIconButton } from '../makigami-editor/shared/CanvasPage';
import type { CanvasProps } from '../makigami-editor/shared/CanvasType';
import type { Brainstorming, Process } from './processes';
import { AUFWAND_FIELDS, deleteProcess, getPriorityClass, NUTZEN_FIELDS, properties, readScore, updateProcess } from './ratings';
import { getNextSortConfig, getSortedProcesses, type SortConfig } from './sortProcesses';

/**
 * Without a `field` the heading is plain text and cannot be sorted by.
 */
interface Column {
  label: string;
  title?: string;
  field?: keyof Process;
}

/**
 * Headings and cells meet only by position, so a change of order here needs the same change in
 * `ProcessRow`. The labels are also the keys of the headings and have to differ; the empty one can
 * stand just once.
 */
const columns: Column[] = [
  { label: 'Prozessname', field: 'name' },
  ...properties.map(({ short, label }) => ({ label: short, title: label })),
  { label: 'Teams' },
  { label: 'Zeit/Woche' },
  { label: 'Kosten/Monat' },
  { label: 'Nutzen', field: 'nutzenScore' },
  { label: 'Aufwand', field: 'aufwandScore' },
  { label: 'Score', field: 'prioritaet' },
  { label: 'Prioritaet' },
  { label: '' },
];

interface Props {
  processes: Process[];
  edit: CanvasProps<Brainstorming>['edit'];
}

export function ProcessTable({ processes, edit }: Props) {
  const [sortConfig, setSortConfig] = useState<SortConfig | null>(null);
  const [sortedIds, setSortedIds] = useState<number[]>([]); // a row that moved while it is rated would leave the next click to another one
  // The new configuration goes into a variable because `sortConfig` keeps its old value until the
  // next render, and the ids must follow the new one.
  const handleSort = (field: keyof Process) => {
    const next = getNextSortConfig(sortConfig, field);
    setSortConfig(next);
    setSortedIds(getSortedProcesses(processes, next).map(({ id }) => id));
  };
  return (
    <div className="canvas__scroller">
      <table className="canvas__table brainstorming__processes">
        <thead>
          <tr>
            {columns.map(({ label, title, field }) => (
              <th key={label} title={title} aria-sort={getAriaSort(sortConfig, field)}>
                {field ? <SortButton label={label} field={field} sortConfig={sortConfig} sort={() => handleSort(field)} /> : label}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {arrange(processes, sortedIds).map((process) => (
            <ProcessRow
              key={process.id}
              process={process}
              update={(change) => edit((canvas) => updateProcess(canvas, process.id, change))}
              remove={() => edit((canvas) => deleteProcess(canvas, process.id))}
            />
          ))}
        </tbody>
      </table>
    </div>
  );
}

/** New processes come last. */
function arrange(processes: Process[], ids: number[]): Process[] {
  // With the ids [3, 1] the processes 1, 2, 3 get the places 1, 2, 0 and appear as 3, 1, 2. Before
  // the first sorting there are no ids, each place is 0, and the order of the content remains. Ids
  // of deleted processes do no harm: they only leave a gap.
  const getPlace = ({ id }: Process) => (ids.includes(id) ? ids.indexOf(id) : ids.length);
  // `toSorted` copies, so the content is not reordered. It is stable: several new processes share
  // the last place and keep their order among themselves.
  return processes.toSorted((a, b) => getPlace(a) - getPlace(b));
}

interface SortButtonProps {
  label: string;
  field: keyof Process;
  sortConfig: SortConfig | null;
  sort(): void;
}

function SortButton({ label, field, sortConfig, sort }: SortButtonProps) {
  const isSorted = sortConfig?.field === field;
  // A column that is not sorted shows the arrow up as well; only the active class sets it apart
  // from an ascending one.
  const direction = isSorted && sortConfig.direction === 'desc' ? 'down' : 'up';
  return (
    <button type="button" className={`brainstorming__sort ${isSorted ? 'brainstorming__sort--active' : ''}`} onClick={sort}>
      {label} <i className={`fas fa-sort-${direction}`} />
    </button>
  );
}

function getAriaSort(sortConfig: SortConfig | null, field?: keyof Process) {
  // For undefined React leaves the attribute out. Columns without a field end here too, since no
  // sorting has an undefined field.
  if (!sortConfig || sortConfig.field !== field) return undefined;
  return sortConfig.direction === 'asc' ? 'ascending' : 'descending';
}

/**
 * `update` takes only the fields that change. The table has already bound both functions to the id
 * of the process.
 */
interface RowProps {
  process: Process;
  update(change: Partial<Process>): void;
  remove(): void;
}

/**
 * Nothing is computed here: sums, score and priority are read from the process, so they change
 * only when `edit` brings a new one.
 */
function ProcessRow({ process, update, remove }: RowProps) {
  const { label, color } = getPriorityClass(process.prioritaet);
  return (
    <tr>
      <td className="brainstorming__name">
        <CanvasField
          label="Prozessname"
          isLabelHidden
          placeholder="Prozessname..."
          value={process.name}
          onChange={(name) => update({ name })}
        />
      </td>
      {properties.map(({ key, label }) => (
        <td key={key} className="brainstorming__property">
          <input type="checkbox" aria-label={label} checked={process[key]} onChange={() => update({ [key]: !process[key] })} />
        </td>
      ))}
      <td className="brainstorming__teams">
        <CanvasField
          label="Teams"
          isLabelHidden
          rows={3}
          placeholder="Team(s)..."
          value={process.teams}
          onChange={(teams) => update({ teams })}
        />
      </td>
      <td className="brainstorming__amount">
        <CanvasField
          label="Zeit/Woche"
          isLabelHidden
          placeholder="z.B. 10h"
          value={process.zeitProWoche}
          onChange={(zeitProWoche) => update({ zeitProWoche })}
        />
      </td>
      <td className="brainstorming__amount">
        <CanvasField
          label="Kosten/Monat"
          isLabelHidden
          placeholder="z.B. 500 Euro"
          title="Tipp: Zeit/Monat x Stundensatz (ca. 50 Euro) ODER einfach leer lassen"
          value={process.kostenProMonat}
          onChange={(kostenProMonat) => update({ kostenProMonat })}
        />
      </td>
      <td>
        <Scores process={process} fields={NUTZEN_FIELDS} labels={['Zeit', 'Kosten', 'Fehler', 'Zufried.']} update={update} />
        <div className="brainstorming__sum">= {process.nutzenScore}/20</div>
      </td>
      <td>
        <Scores process={process} fields={AUFWAND_FIELDS} labels={['Systeme', 'Teams', 'Kompl.']} update={update} />
        <div className="brainstorming__sum">= {process.aufwandScore}/15</div>
      </td>
      <td>
        <strong>{process.prioritaet}</strong>
      </td>
      <td>
        <span className={`brainstorming__priority brainstorming__priority--${color}`}>{label}</span>
      </td>
      <td>
        <CanvasIconButton icon="far fa-trash" title="Prozess entfernen" onClick={remove} />
      </td>
    </tr>
  );
}

/**
 * The labels belong to the fields by position and need the same length and order.
 */
interface ScoresProps extends Pick<RowProps, 'process' | 'update'> {
  fields: typeof NUTZEN_FIELDS | typeof AUFWAND_FIELDS;
  labels: string[];
}

/**
 * The inputs show the stored scores, but the handlers also write to them directly, as a number
 * field can hold text that is not a number yet.
 */
function Scores({ process, fields, labels, update }: ScoresProps) {
  return (
    <div className="brainstorming__scores">
      {fields.map((field, index) => (
        <label key={field}>
          {labels[index]}
          <input
            type="number"
            className="form-control"
            min={0}
            max={5}
            value={process[field]}
            onFocus={({ currentTarget }) => currentTarget.select()}
            onChange={({ currentTarget }) => {
              // Without this return, half a number would be read as a score and overwrite what the
              // user is typing.
              if (currentTarget.validity.badInput) return; // "3." and "-" are on their way to a number
              const score = readScore(currentTarget.value);
              // Written by hand because the score can equal the stored one: then the process does
              // not change, and the field might keep the text as it was typed.
              currentTarget.value = String(score);
              update({ [field]: score });
            }}
            onBlur={({ currentTarget }) => {
              // Text that never became a number was not stored. With a stored 4 and a lone "-" in
              // the field, leaving it brings the 4 back.
              currentTarget.value = String(process[field]);
            }}
          />
        </label>
      ))}
    </div>
  );
}
