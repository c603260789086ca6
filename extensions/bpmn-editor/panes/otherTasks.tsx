/*
 * Holds the forms of the call activity and a few small settings of other tasks. The call activity
 * form keeps two dependent values together: choosing another process may invalidate the chosen
 * start event, so the start events are fetched again and the old choice is cleared if it is not
 * among them. The other forms read custom properties and show a default where nothing is stored.
 */
import { useEffect, useState } from 'react';
import { Checkbox } from '../../../components/forms/Checkbox';
import { PaneProperty } from '../../../components/forms/PaneProperty';
import { OpenInNewTabButton } from '../../../components/panes/OpenInNewTabButton';
import type { SymbolRecord } from '../../../contract/search';
import type { Halvek } from '../../../workbench/Halvek';
import { findProcess } from '../search/findProcess';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';
import { RuntimeExpressionsHintLabel } from '../shared/runtimeExpressionsHint';
import { CodeProperty } from './shared/CodeProperty';
import { getCustomProperty } from './shared/getCustomProperty';
import type { PaneForm, PaneFormProps, PaneForms } from './shared/PaneForm';
import { SuggestedText } from './shared/SuggestedText';

export const forms = {
  PropertiesCallActivity: CallActivity,
  PropertiesUntypedTaskBreakpoint: createSwitch('enabled'),
  PropertiesManualTaskRequiresConfirmation: createSwitch('requiresConfirmation'),
  PropertiesSendTaskRetrySettings: RetrySettings,
} satisfies PaneForms;

function CallActivity({ quarrow, editorDocument, model, element }: PaneFormProps) {
  assertElementKind(element, Kind.CallActivity);
  const { id, processModelId, startEventId, payload } = element;
  const { elements } = model;
  // Serves both the suggestions and the check in setProcess, so an ID offered for a process also
  // passes the check for it.
  const getStartEvents = (processId?: string) =>
    quarrow.commands.executeCommand<Promise<string[]>>('bpmn.project.getAllStartEventsForProcessId', [processId]);
  const setProcess = async (processId: string) => {
    elements.setElementProperty(id, 'callActivity', { processModelId: processId }); // at once: a save may wait for it
    // The process is already stored when this wait begins, so a slow or failing lookup does not
    // hold back the choice.
    const startEvents = await getStartEvents(processId);
    // With 'Start_A' chosen and ['Start_B'] returned, the start event becomes ''; if 'Start_A' is
    // in the list it stays. Without a start event there is nothing to clear.
    if (startEventId && !startEvents.includes(startEventId)) elements.setElementProperty(id, 'callActivity', { startEventId: '' });
  };
  return (
    <>
      <SuggestedText
        label={
          <>
            <span>Process {processModelId && <ProcessLink key={processModelId} quarrow={quarrow} processId={processModelId} />}</span>
            <RuntimeExpressionsHintLabel quarrow={quarrow} label="" />
          </>
        }
        placeholder="Type process ID..."
        value={processModelId}
        suggestions={async () => {
          // Asked for when suggestions are needed, not on render, and relative to the open
          // document, whose URI is the argument.
          const processes = await quarrow.commands.executeCommand<Promise<{ processId: string; filename: string }[]>>(
            'bpmn.project.getAllReachableProcesses',
            [editorDocument.uri],
          );
          return processes.map(({ processId, filename }) => ({ label: processId, value: processId, sublabel: filename }));
        }}
        onChange={(processId) => void setProcess(processId)}
      />
      <SuggestedText
        label={<RuntimeExpressionsHintLabel quarrow={quarrow} label="Start Event" />}
        placeholder="Type a start event ID..."
        value={startEventId}
        suggestions={() => getStartEvents(processModelId)}
        onChange={(startEvent) => elements.setElementProperty(id, 'callActivity', { startEventId: startEvent })}
      />
      <CodeProperty
        quarrow={quarrow}
        editorDocument={editorDocument}
        label="Payload"
        isExpression
        size="tall"
        value={payload}
        onChange={(text) => elements.setElementProperty(id, 'callActivity', { payload: text })}
        buttons={<OpenInNewTabButton quarrow={quarrow} type="bpmn.call-activity.payload" parentUri={editorDocument.uri} fragmentId={id} />}
      />
      <CodeProperty
        quarrow={quarrow}
        editorDocument={editorDocument}
        label="Custom Correlation ID"
        value={getCustomProperty(element, 'engine.customCorrelationId')}
        onChange={(text) => elements.setCustomProperty(id, 'engine.customCorrelationId', text)}
      />
    </>
  );
}

/** Only for a process that the solution holds. */
function ProcessLink({ quarrow, processId }: { quarrow: Halvek; processId: string }) {
  // The key at the place of use remounts the link for another process ID, so this starts out
  // undefined again and the old process is not offered during the new lookup.
  const [process, setProcess] = useState<SymbolRecord>();
  useEffect(() => {
    // The lookup cannot be cancelled. The flag drops an answer that arrives after the link is gone
    // or the effect has run again, which would otherwise set an outdated process.
    let isShown = true;
    void findProcess(quarrow, processId).then((found) => isShown && setProcess(found));
    return () => {
      isShown = false;
    };
  }, [quarrow, processId]);
  // Covers a running lookup, a process that was not found and one without a URI; in these cases no
  // link appears.
  if (!process?.uri) return null;
  const open = quarrow.commands.getClickHandler()('std.editor.gotoSymbolInDocument', [process.uri, process.id]);
  return (
    <button type="button" className="btn-link small" onClick={open}>
      Open in new tab
    </button>
  );
}

/** On unless it is switched off. */
function createSwitch(name: string): PaneForm {
  // A property that is unset or empty falls back to 'true', so the box is ticked; any other text
  // than 'true', such as 'false', leaves it unticked.
  return ({ quarrow, model, element }) => (
    <Checkbox
      quarrow={quarrow}
      label="Enabled"
      checked={(getCustomProperty(element, name) || 'true') === 'true'}
      onChange={({ target }) => model.elements.setCustomProperty(element.id, name, target.checked)}
    />
  );
}

function RetrySettings({ model, element }: PaneFormProps) {
  // The third member is what the field shows while the property is unset or empty. It is not
  // written to the model by being shown: an untouched interval displays 500, but stores nothing.
  const fields = [
    ['retryIntervalInMs', 'Retry interval in ms', '500'],
    ['maxRetries', 'Max number of retries', '0'],
  ] as const;
  return fields.map(([name, label, preset]) => (
    <PaneProperty
      key={name}
      type="text"
      label={label}
      value={getCustomProperty(element, name) || preset}
      onChange={(text) => model.elements.setCustomProperty(element.id, name, text)}
    />
  ));
}
