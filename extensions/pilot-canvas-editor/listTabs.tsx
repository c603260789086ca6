/*
 * Draws three tabs of the canvas: the KPIs as a table, the milestones below two dates, and the
 * risks as cards. The tabs keep no state; they render the data they are given and hand changes to
 * edit as functions from the current data to the next. Arrays of fields decide which texts of an
 * entry appear and in what order. Texts and removals address an entry by its id, while moving a
 * milestone goes by its position.
 */
import { CanvasField } from '../makigami-editor/shared/CanvasField';
import { CanvasAddButton, CanvasCard, CanvasIconButton } from '../makigami-editor/shared/CanvasPage';
import type { CanvasProps } from '../makigami-editor/shared/CanvasType';
import { addEntry, moveMilestoneDown, moveMilestoneUp, removeEntry, updateEntry } from './editLists';
import type { TabProps } from './PilotCanvas';
import type { Entry, ListName, PilotData } from './pilotData';

/** A text of the entries of a list, in the order of the screen. */
interface Field<Name extends ListName> {
  /**
   * The id is no text to edit and checked is a boolean, so both are excluded. What remains holds
   * strings, on which the cast in EntryField relies.
   */
  key: Exclude<keyof Entry<Name>, 'checked' | 'id'>;
  label: string;
  placeholder: string;
  rows?: number;
}

const kpiFields: Field<'kpis'>[] = [
  { key: 'name', label: 'KPI', placeholder: 'KPI Name...' },
  { key: 'istWert', label: 'IST-Wert', placeholder: 'Aktueller Wert...' },
  { key: 'sollWert', label: 'SOLL-Wert', placeholder: 'Zielwert...' },
  { key: 'messmethode', label: 'Messmethode', placeholder: 'Wie messen?...' },
  { key: 'notiz', label: 'Notiz', placeholder: 'Anmerkungen...', rows: 2 },
];

/**
 * The field woche has no input here; TimelineTab shows it behind the letter M, as in M1.
 */
const milestoneFields: Field<'milestones'>[] = [
  { key: 'phase', label: 'Phase', placeholder: 'Phase...' },
  { key: 'aktivitaeten', label: 'Aktivitaeten', placeholder: 'Was wird gemacht?...' },
  { key: 'verantwortlich', label: 'Verantwortlich', placeholder: 'Wer?...' },
  { key: 'notiz', label: 'Notiz', placeholder: 'Anmerkungen...', rows: 2 },
];

const riskFields: Field<'risks'>[] = [
  { key: 'risiko', label: 'Risiko', placeholder: 'Risiko beschreiben...' },
  { key: 'gegenmassnahme', label: 'Gegenmassnahme:', placeholder: 'Wie begegnen wir dem Risiko?...' },
  { key: 'notiz', label: 'Notiz:', placeholder: 'Anmerkungen...', rows: 3 },
];

/**
 * Header and rows both run through kpiFields, so columns and inputs stay aligned when a field is
 * added or moved. The header names the columns, hence the inputs hide their labels. The empty last
 * header cell stands over the remove buttons.
 */
export function KpisTab({ data, edit }: TabProps) {
  return (
    <CanvasCard title="KPIs - Messbare Ziele" icon="far fa-bullseye">
      <div className="canvas__scroller">
        <table className="canvas__table pilot__kpis">
          <thead>
            <tr>
              {kpiFields.map(({ key, label }) => (
                <th key={key}>{label}</th>
              ))}
              <th />
            </tr>
          </thead>
          <tbody>
            {data.kpis.map((kpi) => (
              <tr key={kpi.id}>
                {kpiFields.map((field) => (
                  <td key={field.key}>
                    <EntryField list="kpis" entry={kpi} field={field} edit={edit} isLabelHidden />
                  </td>
                ))}
                <td>
                  <RemoveButton list="kpis" id={kpi.id} title="KPI entfernen" edit={edit} />
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      </div>
      <CanvasAddButton add={() => edit((current) => addEntry(current, 'kpis'))}>KPI hinzufuegen</CanvasAddButton>
    </CanvasCard>
  );
}

/**
 * The key type admits just the two date fields, so data[key] is known to be a string.
 */
const dates: [key: 'goLiveDatum' | 'startDatum', label: string, icon: string][] = [
  ['startDatum', 'Start-Datum:', 'far fa-clock'],
  ['goLiveDatum', 'Go-Live geplant:', 'far fa-flag-checkered'],
];

export function TimelineTab({ data, edit }: TabProps) {
  const { milestones } = data;
  // With four milestones this is 3: the fourth gets the badge and its down arrow is disabled. A
  // single milestone gives 0 and disables both arrows; an empty list gives -1 and draws no rows.
  const last = milestones.length - 1;
  return (
    <CanvasCard title="Timeline & Meilensteine" icon="far fa-calendar">
      <div className="pilot__dates">
        {dates.map(([key, label, icon]) => (
          <div key={key}>
            <i className={icon} />
            <CanvasField
              label={label}
              type="date"
              value={data[key]}
              onChange={(date) => edit((current) => ({ ...current, [key]: date }))}
            />
          </div>
        ))}
      </div>
      {milestones.map((milestone, position) => (
        <div key={milestone.id} className="pilot__milestone">
          <div className="pilot__milestone-place">
            <CanvasIconButton
              icon="far fa-chevron-up"
              title="Nach oben"
              disabled={position === 0}
              onClick={() => edit((current) => moveMilestoneUp(current, position))}
            />
            <span className={position === last ? 'canvas__badge' : undefined}>M{milestone.woche}</span>
            <CanvasIconButton
              icon="far fa-chevron-down"
              title="Nach unten"
              disabled={position === last}
              onClick={() => edit((current) => moveMilestoneDown(current, position))}
            />
          </div>
          <div className="pilot__milestone-fields">
            {milestoneFields.map((field) => (
              <EntryField key={field.key} list="milestones" entry={milestone} field={field} edit={edit} />
            ))}
          </div>
          <RemoveButton list="milestones" id={milestone.id} title="Meilenstein entfernen" edit={edit} />
        </div>
      ))}
      <CanvasAddButton add={() => edit((current) => addEntry(current, 'milestones'))}>Meilenstein hinzufuegen</CanvasAddButton>
    </CanvasCard>
  );
}

/**
 * The header of each card already reads Risiko, so the field at index 0 hides its label while the
 * others keep theirs. Putting another field first in riskFields would hide that one's label
 * instead.
 */
export function RisksTab({ data, edit }: TabProps) {
  return (
    <CanvasCard title="Risiken & Gegenmassnahmen" icon="far fa-exclamation-triangle">
      <div className="canvas__columns">
        {data.risks.map((risk) => (
          <section key={risk.id} className="pilot__risk">
            <header>
              <h3>
                <i className="far fa-shield-alt" /> Risiko
              </h3>
              <RemoveButton list="risks" id={risk.id} title="Risiko entfernen" edit={edit} />
            </header>
            {riskFields.map((field, index) => (
              <EntryField key={field.key} list="risks" entry={risk} field={field} edit={edit} isLabelHidden={index === 0} />
            ))}
          </section>
        ))}
      </div>
      <div className="pilot__add-risk">
        <CanvasAddButton add={() => edit((current) => addEntry(current, 'risks'))}>Risiko hinzufuegen</CanvasAddButton>
      </div>
    </CanvasCard>
  );
}

/**
 * Name ties list, entry and field together: with 'kpis' the field must be a text of a KPI, or the
 * code does not compile.
 */
interface EntryFieldProps<Name extends ListName> {
  list: Name;
  entry: Entry<Name>;
  field: Field<Name>;
  edit: CanvasProps<PilotData>['edit'];
  isLabelHidden?: boolean;
}

/**
 * Takes key out of the field, so that only label, placeholder and rows are spread onto
 * CanvasField. A change sends a patch with this one text: typing 5 into istWert of the KPI with id
 * 2 calls updateEntry with 'kpis', '2' and a patch whose istWert is '5'. The casts are there
 * because TypeScript cannot derive from the generic key that the value is a string.
 */
function EntryField<Name extends ListName>({ list, entry, field: { key, ...field }, edit, isLabelHidden }: EntryFieldProps<Name>) {
  return (
    <CanvasField
      {...field}
      isLabelHidden={isLabelHidden}
      value={entry[key] as string}
      onChange={(text) => edit((current) => updateEntry(current, list, entry.id, { [key]: text } as Partial<Entry<Name>>))}
    />
  );
}

interface RemoveButtonProps {
  list: ListName;
  /**
   * Names an entry only together with list, since the default data has an entry with id 1 in each
   * list.
   */
  id: string;
  title: string;
  edit: CanvasProps<PilotData>['edit'];
}

const RemoveButton = ({ list, id, title, edit }: RemoveButtonProps) => (
  <CanvasIconButton icon="far fa-trash" title={title} onClick={() => edit((current) => removeEntry(current, list, id))} />
);
