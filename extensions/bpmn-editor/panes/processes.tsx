/*
 * Renders the forms for the definition, the list of processes and the settings of one process or
 * pool. The forms read their values from the model on rendering and send each edit straight back
 * to it through setElementProperty or setCustomProperty. The only state kept here is the unit of a
 * retention period for which no number is stored yet.
 */
import './processes.css';
import { useState } from 'react';
import { assertNotNull } from '../../../base/assertNotNull';
import { Checkbox } from '../../../components/forms/Checkbox';
import { PaneProperty } from '../../../components/forms/PaneProperty';
import { patternValidator } from '../../../components/forms/validators';
import { ElementRow } from '../../../components/panes/ElementRow';
import type { ElementPropertyChanges } from '../document/ElementPropertyChanges';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';
import { getCustomProperty } from './shared/getCustomProperty';
import { getSearchQuery } from './shared/getSearchQuery';
import { createIdValidators } from './shared/idValidators';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

/**
 * The keys must equal the last part of the pane ids in paneTable. Using satisfies keeps them as
 * literal names, which the table's types rely on.
 */
export const forms = {
  PropertiesDefinition: Definition,
  PropertiesProcesses: Processes,
  properties_process: Process,
} satisfies PaneForms;

function Definition({ model }: PaneFormProps) {
  // Only the first definition is shown, and the form needs one to exist.
  const [definition] = model.elements.getByType(Kind.Definition);
  assertNotNull(definition, 'allDefinitions');
  const { id, exporter, exporterVersion } = definition;
  return (
    <>
      <PaneProperty
        type="text"
        label="Definition ID"
        value={id}
        onValidate={createIdValidators(model, id)}
        onChange={(newId) => model.elements.setElementProperty(id, 'definition', newId)}
      />
      <PaneProperty type="text" label="Exported by" value={exporter} disabled />
      <PaneProperty type="text" label="Exporter Version" value={exporterVersion} disabled />
    </>
  );
}

/** The pools, and the processes that have a diagram of their own. */
function Processes({ quarrow, model }: PaneFormProps) {
  const Icon = quarrow.icons.getComponent();
  // Repeats each process under the key process, so that it has the same shape as a pool and one
  // callback can draw both.
  const processes = model.elements.getByType(Kind.Process).map((process) => ({ ...process, process }));
  return [...model.elements.getByType(Kind.Participant), ...processes].map(({ id, name, process }) => (
    <ElementRow
      key={id}
      title="Select Process"
      icon={<Icon id="bpmn/participant" />}
      label={process?.name || name || <em>Untitled Process</em>}
      sublabel={process?.id}
      onClick={() => {
        // The id is that of the pool for a pool's row and that of the process otherwise, even
        // though the label prefers the name of the process.
        model.selection.selectElement(id);
        model.zoomToElement(id);
      }}
    />
  ));
}

/** That of the selected pool, or of a diagram without pools. */
function Process(form: PaneFormProps) {
  const { quarrow, editorDocument, model, element: pool } = form;
  if (pool) assertElementKind(pool, Kind.Participant);
  // Without a selected pool the process comes from the same lookup that isProcessShown uses for an
  // empty selection.
  const process = pool ? pool.process : model.elements.findShownProcess();
  assertNotNull(process, pool ? 'participant.process' : 'allElements');
  const { id, name, version, isExecutable } = process;
  const searchQuery = getSearchQuery(editorDocument);
  // Changes to a pool's process are addressed to the pool's id, not to that of the process. Only a
  // process without a pool is addressed by its own id.
  const change = (changes: ElementPropertyChanges['process']) => model.elements.setElementProperty(pool?.id ?? id, 'process', changes);
  return (
    <>
      <PaneProperty
        type="text"
        label="Process ID"
        value={id}
        searchQuery={searchQuery}
        onValidate={createIdValidators(model, id)}
        onChange={(newId) => change({ id: newId })}
      />
      {!pool && (
        <PaneProperty
          type="text"
          label="Process Name"
          value={name}
          searchQuery={searchQuery}
          onChange={(newName) => change({ name: newName })}
        />
      )}
      <PaneProperty
        type="text"
        label="Version"
        value={version}
        searchQuery={searchQuery}
        onChange={(newVersion) => change({ version: newVersion })}
      />
      <div className="form-group">
        <Checkbox
          quarrow={quarrow}
          label="Executable"
          checked={isExecutable}
          onChange={({ target }) => change({ isExecutable: target.checked })}
        />
      </div>
      {pool && <PoolSettings {...form} />}
    </>
  );
}

/**
 * Custom properties are read as text, so the box is checked only for exactly "true"; any other
 * value leaves it empty.
 */
function PoolSettings(form: PaneFormProps) {
  const { quarrow, model, element } = form;
  return (
    <>
      <div className="form-group">
        <Checkbox
          quarrow={quarrow}
          label="Singleton"
          checked={getCustomProperty(element, 'engine.isSingleton') === 'true'}
          onChange={({ target }) => model.elements.setCustomProperty(element.id, 'engine.isSingleton', target.checked)}
        />
      </div>
      <RetentionPeriod {...form} />
    </>
  );
}

const retentionPeriod = 'retentionPeriodInDays';
/**
 * Lengths in days, with fixed values for months and years. The order must rise, because
 * getLargestUnit takes the last unit that fits.
 */
const units = { Days: 1, Weeks: 7, Months: 30, Years: 365 };
type Unit = keyof typeof units;

/**
 * Only the number of days is stored; amount and unit are worked out from it on each rendering. A
 * stored "14" shows as 2 Weeks, and 30 typed with Weeks is stored as 210 and then shows as 7
 * Months.
 */
function RetentionPeriod({ editorDocument, model, element }: PaneFormProps) {
  const stored = getCustomProperty(element, retentionPeriod);
  // False for an empty text, which counts as 0, and for a text that is no number, since comparing
  // NaN gives false.
  const isNumber = Number(stored) > 0;
  // Matters only until a number is stored. From then on the unit follows from the days.
  const [firstUnit, setFirstUnit] = useState<Unit>('Days');
  const unit = isNumber ? getLargestUnit(stored) : firstUnit;
  const amount = isNumber ? String(Number(stored) / units[unit]) : stored;
  // An empty text is passed on as it is; multiplying it would store 0 instead of clearing the
  // period.
  const store = (text: string, newUnit: Unit) =>
    model.elements.setCustomProperty(element.id, retentionPeriod, text && Number(text) * units[newUnit]);
  const options = Object.keys(units).map((label) => ({ label, value: label }));
  return (
    <div className="form-group retention-period">
      <PaneProperty
        type="text"
        label="Retention Period"
        value={amount}
        searchQuery={getSearchQuery(editorDocument)}
        onValidate={patternValidator('Must be a positive integer or empty', /^([1-9]\d*)?$/)}
        onChange={(text) => store(text, unit)}
      />
      <PaneProperty
        type="select"
        ariaLabel="Unit of the retention period"
        options={options}
        value={options.find(({ value }) => value === unit)}
        onChange={(option) => {
          const newUnit = (option as { value: Unit }).value;
          // Keeps the shown amount and changes the days: going from 2 Weeks to Months stores 60
          // instead of 14.
          if (isNumber) store(amount, newUnit);
          else setFirstUnit(newUnit); // for the number that is typed next
        }}
      />
    </div>
  );
}

/** In which the period is a whole number. */
function getLargestUnit(days: string): Unit {
  // Entries come in the order of units. For "365" Days and Years fit, for "360" Days and Months.
  const fitting = Object.entries(units).filter(([, factor]) => Number(days) % factor === 0);
  // The last one that fits is the largest. A fraction such as "1.5" fits none, not even Days, and
  // falls back to Days.
  return (fitting.at(-1)?.[0] as Unit | undefined) ?? 'Days';
}
