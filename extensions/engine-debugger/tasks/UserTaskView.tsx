import './userTaskView.css';
import { useState } from 'react';
import { DynamicUi } from '../../../app-kit/dynamic-ui/DynamicUi';
import { EditorContent, EditorFrame } from '../../../components/frame/EditorFrame';
import { useEventValue } from '../../../components/useEventValue';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { Halvek } from '../../../workbench/Halvek';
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
  const [draft] = useState(() => new FormDraft(quarrow, userTaskInstance));
  const [entered] = useState(() => draft.load());
  const [task] = useState(() => withoutRemovedDefaults(userTaskInstance, entered));
  const [isSending, setIsSending] = useState(false);

  const finish = async (result: unknown) => {
    if (isSending) return; // a double click
    setIsSending(true);
    try {
      await finishTask(quarrow, engineUrl, userTaskInstance, ({ userTasks }, identity) =>
        userTasks.finishUserTask(userTaskInstance.flowNodeInstanceId, result, identity),
      );
    } catch (error) {
      setIsSending(false);
      quarrow.showError(error, 'Engine Debugger');
      return;
    }
    draft.clear();
    onTaskCompleted();
  };
  return (
    <EditorFrame>
      <EditorContent>
        <div className={isSending ? 'dynamicui-container dynamicui-container--sending' : 'dynamicui-container'}>
          <DynamicUi
            task={task}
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

/** A field that was emptied, and a box that was unticked, would start with the default value again. */
function withoutRemovedDefaults(task: FlowNodeInstance, entered: Record<string, unknown>): FlowNodeInstance {
  const formFields = task.userTaskConfig?.formFields.map((field) =>
    entered[String(field.id)] === '' ? { ...field, defaultValue: '' } : field,
  );
  return formFields ? { ...task, userTaskConfig: { ...task.userTaskConfig, formFields } } : task;
}
