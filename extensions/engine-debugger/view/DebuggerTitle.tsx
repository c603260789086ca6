/*
 * Draws the title of the debugger: breadcrumbs to the ancestors, the short id with a state badge,
 * and buttons for the instance as a whole. It holds no state and reads everything from the
 * document model on each render. What the buttons and links do is left to commands, which also
 * decide through their enabled check whether a button can be pressed.
 */
import { Fragment } from 'react';
import { EditorTitle, EditorTitleLeft, EditorTitleRight } from '../../../components/frame/EditorFrame';
import { EditorTitleIcon, EditorTitleText } from '../../../components/frame/editorTitleItems';
import { type ProcessInstance, ProcessInstanceState } from '../../../engine-client/records/ProcessInstance';
import type { Halvek } from '../../../workbench/Halvek';
import { getShortProcessInstanceId } from '../../engine-core/shared/shortIds';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';

interface Props {
  quarrow: Halvek;
  model: EngineDebuggerDocumentModel;
}

/** Where the process instance stands, how it fares, and what can be done with it as a whole. */
export function DebuggerTitle({ quarrow, model }: Props) {
  const { processInstanceId } = model;
  // Once the instance is gone, badge and buttons vanish together, even if the model still holds
  // the last record. The id in the title comes from the model itself and stays.
  const processInstance = model.isGone ? null : model.processInstance;
  return (
    <EditorTitle>
      <EditorTitleLeft>
        <EditorTitleIcon quarrow={quarrow} icon="EngineDebugger/document/MainView/HeroIcon" />
        <EditorTitleText
          sublabel={<Breadcrumbs quarrow={quarrow} model={model} />}
          label={
            <>
              Instance: {getShortProcessInstanceId(processInstanceId)}{' '}
              {processInstance && (
                <span className={`state-badge state-badge--${processInstance.state}`} title={processInstance.error?.message}>
                  {processInstance.state}
                </span>
              )}
            </>
          }
        />
      </EditorTitleLeft>
      {processInstance && <Actions quarrow={quarrow} model={model} processInstance={processInstance} />}
    </EditorTitle>
  );
}

/**
 * Online it gives links, offline a plain string, since the link targets have to be fetched from
 * the engine. The offline text ends with the full id of this instance, while ancestors appear with
 * short ids in both forms.
 */
function Breadcrumbs({ quarrow, model }: Props) {
  const { ancestorProcessInstances, processInstanceId, engine, engineUrl } = model;
  const ancestors = ancestorProcessInstances.map((id) => ({ text: getShortProcessInstanceId(id), id }));
  if (!engine.isOnline)
    return [engine.displayName, 'Process Instances', ...ancestors.map(({ text }) => text), processInstanceId].join(' / ');
  // The click handler is built in steps: first from the command service, then with command and
  // arguments, and finally called with the event, which gives it access to the mouse event as well
  // as the command.
  const link = (text: string, command: string, commandArgs: unknown[]) => (
    <button type="button" className="btn-link" onClick={(event) => quarrow.commands.getClickHandler()(command, commandArgs)(event)}>
      {text}
    </button>
  );
  // Ancestors keep the order of the model. With the ancestors A and B the line reads: engine /
  // Process Instances / A / B. The full id is the React key, as short ids might coincide.
  return (
    <>
      {engine.displayName} / {link('Process Instances', 'tolvaneBrowser.openProcessInstanceListPage', [{ engineUrl }])}
      {ancestors.map(({ text, id }) => (
        <Fragment key={id}> / {link(text, 'engineDebugger.focusOrOpen', [engineUrl, id])}</Fragment>
      ))}
    </>
  );
}

function Actions({ quarrow: { commands }, model, processInstance }: Props & { processInstance: ProcessInstance }) {
  const { engineUrl, processModel } = model;
  // Blocks a restart just while this instance of a singleton is running; once it has ended, the
  // button depends on the command alone. Without a loaded process model the value is undefined,
  // which blocks nothing.
  const isOnlyOne = processModel?.isSingleton && processInstance.state === ProcessInstanceState.running;
  // A button needs both its own condition and an enabled command. For a running singleton
  // isAllowed is false, so Restart is disabled without asking the command. The same arguments
  // serve the check and the execution, so both judge the same instance.
  const button = (label: string, tooltip: string, command: string, commandArgs: unknown[], isAllowed = true) => (
    <button
      type="button"
      className="btn btn-sm btn-secondary"
      title={tooltip}
      disabled={!isAllowed || !commands.isCommandEnabled(command, commandArgs)}
      onClick={() => commands.executeCommand(command, commandArgs)}
    >
      {label}
    </button>
  );
  return (
    <EditorTitleRight>
      {button('Terminate', 'Stops the process immediately', 'engine.terminateProcessInstance', [{ engineUrl, processInstance }])}
      {button('Try again', 'Retries the Process from where it failed', 'engine.retryProcessInstance', [{ engineUrl, processInstance }])}
      {button(
        'Restart',
        isOnlyOne
          ? 'This process is a singleton and cannot be run multiple times at once'
          : 'Starts the Process again, using the same Correlation ID and initial token',
        'engineDebugger.restartProcessInstance',
        [engineUrl, processInstance],
        !isOnlyOne,
      )}
    </EditorTitleRight>
  );
}
