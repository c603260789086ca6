/*
 * Draws the form of a user task and sends its result to the engine. Edits go into a draft as they
 * are made, and the draft fills the form when the view is opened again. Sending clears the draft
 * once the engine has accepted the result, and then reports completion to the owner of the view. A
 * failed attempt leaves the form open with the message above it.
 */
import './userTaskView.css';
import { useState } from 'react';
import { DynamicUi } from '../../../app-kit/dynamic-ui/DynamicUi';
import { EditorContent, EditorFrame } from '../../../components/frame/EditorFrame';
import { useEventValue } from '../../../components/useEventValue';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { Halvek } from '../../../workbench/Halvek';
import { isActive } from '../document/executions';
import { FormDraft } from './FormDraft';
import { finishTask } from './finishTask';

interface Props {
  quarrow: Halvek;
  engineUrl: string;
  userTaskInstance: FlowNodeInstance;
  onTaskCompleted(): void;
}

const settingsEvents = ['EVENT_SETTINGS_CHANGED', 'EVENT_SETTINGS_MERGED'] as const;

/** The form of a user task. What was entered is kept until the engine has taken it. */
export function UserTaskView({ quarrow, engineUrl, userTaskInstance, onTaskCompleted }: Props) {
  const theme = useEventValue(quarrow.settings, settingsEvents, () => quarrow.settings.get<string>('workbench.theme'));
  const [draft, setDraft] = useState(() => new FormDraft(quarrow, userTaskInstance));
  // Read once: later edits reach the draft but not this value, and a replaced draft does not
  // refill the form.
  const [entered] = useState(() => draft.load());
  const [isSending, setIsSending] = useState(false);
  const [failure, setFailure] = useState('');
  // While sending, the task may end through this very form, which must not be announced as a task
  // that ended without it.
  const hasEnded = !isSending && !isActive(userTaskInstance);

  const finish = async (result: unknown) => {
    if (isSending || hasEnded) return; // a double click, or Enter
    setIsSending(true);
    setFailure('');
    try {
      await finishTask(quarrow, engineUrl, userTaskInstance, async ({ userTasks }, identity) => {
        await userTasks.finishUserTask(userTaskInstance.flowNodeInstanceId, result, identity);
        draft.clear(); // also when nobody waits for the answer any more
      });
    } catch (error) {
      setIsSending(false);
      // A cleared draft ignores later edits for good, so a new one is needed to keep what is typed
      // from here on.
      setDraft(new FormDraft(quarrow, userTaskInstance)); // the engine may still take the form, and its task be retried
      setFailure((error as Error).message); // a notification would lie on the form's buttons
      return;
    }
    // Reached only after success. The sending flag stays set, which keeps a second submission out
    // until the view is gone.
    onTaskCompleted();
  };
  // The end of the task takes precedence over an earlier failure, as trying again is no longer
  // possible.
  const hint = hasEnded ? 'This task has ended. What is entered here can no longer be sent.' : failure;
  return (
    <EditorFrame>
      {hint && <div className="editor__hint">{hint}</div>}
      <EditorContent>
        <div
          className={['dynamicui-container', isSending && 'dynamicui-container--sending', hasEnded && 'dynamicui-container--ended']
            .filter(Boolean)
            .join(' ')}
        >
          <DynamicUi
            task={userTaskInstance}
            state={entered}
            darkMode={theme === 'dark'}
            onSubmit={finish}
            onStateChange={(_value, name, state) => draft.keep(name, state[name] ?? '')}
          />
        </div>
      </EditorContent>
    </EditorFrame>
  );
}
