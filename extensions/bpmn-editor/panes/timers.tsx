/*
 * Builds the forms of three timer panes with one factory; they differ only in the timer types on
 * offer. A form keeps no state of its own: it reads the timer from the element at each draw and
 * sends edits through `change` to the model. The type that is found decides what follows the
 * select: a checkbox and a cron picker, a date field or a duration picker, and the matching help
 * sentence.
 */
import { Checkbox } from '../../../components/forms/Checkbox';
import { PaneProperty } from '../../../components/forms/PaneProperty';
import type { SelectOption } from '../../../components/forms/SelectPaneProperty';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnTimerType } from '../shared/elements/BpmnElement';
import { RuntimeExpressionsHintLabel } from '../shared/runtimeExpressionsHint';
import { HelpSentence } from './shared/HelpSentence';
import type { PaneForm, PaneForms } from './shared/PaneForm';
import { CronPicker } from './timers/CronPicker';
import { DurationPicker } from './timers/DurationPicker';

/**
 * The three options must stand above `forms`, which reads them while the module loads.
 * `createForm` is hoisted, and `notes` is read only when a form is drawn, so both may follow
 * later.
 */
const date = { label: 'Date', value: BpmnTimerType.Date };
const duration = { label: 'Duration', value: BpmnTimerType.Duration };
const cycle = { label: 'Cycle', value: BpmnTimerType.Cycle };

/** Only a start event can fire again and again. */
export const forms = {
  PropertiesTimerStartEvent: createForm([cycle, date, duration]),
  PropertiesTimerIntermediateEvent: createForm([date, duration]),
  PropertiesTimerBoundaryEvent: createForm([date, duration]),
} satisfies PaneForms;

/**
 * The `Record` makes the compiler ask for an entry for each timer type. The second text is the end
 * of a help id: `helpId` with "_cycle" added, for example.
 */
const notes: Record<BpmnTimerType, [text: string, help: string]> = {
  [BpmnTimerType.Cycle]: ['Use a crontab syntax to define intervals e.g. 0 0 13 * * * for "everyday at 1pm".', 'cycle'],
  [BpmnTimerType.Date]: ['Provide a date-time to define the execution time e.g. 2022-12-24, 12:12.', 'date'],
  [BpmnTimerType.Duration]: ['Use the ISO 8601 duration standard to define durations, e.g. PT5S to wait 5 seconds.', 'duration'],
};

function createForm(options: SelectOption[]): PaneForm {
  return ({ quarrow, model, element, helpId }) => {
    // Narrows the element, so that the timer fields can be read below.
    assertElementKind(element, '*/Timer');
    // A missing definition becomes an empty text for the fields. A missing `enabled` stays
    // undefined and shows as unchecked.
    const { timerDefinition = '', enabled } = element;
    // Undefined when the element has a type that this pane does not offer, such as a cycle in the
    // form of an intermediate event. Then `timerType` is undefined too: no editor and no help are
    // drawn, and any choice in the select counts as a change.
    const chosen = options.find(({ value }) => value === element.timerType);
    const timerType = chosen && element.timerType;
    // Callers pass just the fields they mean to change.
    const change = (timer: { timerType?: BpmnTimerType; timerDefinition?: string; enabled?: boolean }) =>
      model.elements.setElementProperty(element.id, 'timer', timer);
    const setDefinition = (text: string) => change({ timerDefinition: text });
    const label = <RuntimeExpressionsHintLabel quarrow={quarrow} label="Definition" requiresInterpolation={false} />;
    return (
      <>
        <PaneProperty
          type="select"
          label="Type"
          options={options}
          value={chosen}
          onChange={(option) => {
            const { value } = option as SelectOption;
            // Without this, choosing "Cycle" again would switch an enabled timer off through the
            // next line.
            if (value === timerType) return;
            // A timer that becomes a cycle starts disabled. For the other types the spread of
            // `false` adds nothing, so `enabled` is not part of the change.
            change({ timerType: value as BpmnTimerType, ...(value === BpmnTimerType.Cycle && { enabled: false }) });
          }}
        />
        {timerType === BpmnTimerType.Cycle && (
          <div className="form-group">
            <Checkbox
              quarrow={quarrow}
              label="Enabled"
              checked={enabled === true}
              onChange={({ currentTarget }) => change({ enabled: currentTarget.checked })}
            />
          </div>
        )}
        {timerType === BpmnTimerType.Date && (
          <PaneProperty type="text" label={label} placeholder="YYYY-MM-DD HH:MM" value={timerDefinition} onChange={setDefinition} />
        )}
        {(timerType === BpmnTimerType.Cycle || timerType === BpmnTimerType.Duration) && (
          <div className="form-group">
            {/* biome-ignore lint/a11y/noLabelWithoutControl: each field of the picker has one of its own */}
            <label>{label}</label>
            {timerType === BpmnTimerType.Cycle ? (
              <CronPicker value={timerDefinition} onChange={setDefinition} />
            ) : (
              <DurationPicker value={timerDefinition} onChange={setDefinition} />
            )}
          </div>
        )}
        {timerType && (
          <HelpSentence quarrow={quarrow} helpId={`${helpId}_${notes[timerType][1]}`}>
            {notes[timerType][0]}
          </HelpSentence>
        )}
      </>
    );
  };
}
