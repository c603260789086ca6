import type { ManualTask, ScriptTask, UntypedTask, UserTask } from '../../../engine-client/process-model/flowNodes';
import { type Behaviour, waits } from '../walk/Step';

/** A breakpoint, unless it is switched off: somebody has to send it on. */
export const untypedTask: Behaviour<UntypedTask> = {
  run: ({ node, instance }) => (node.enabled ? waits : instance.startToken),
};

export const manualTask: Behaviour<ManualTask> = {
  run: ({ node, instance }) => (node.requiresConfirmation ? waits : instance.startToken),
};

export const scriptTask: Behaviour<ScriptTask> = {
  run: (step) => (step.node.script?.trim() ? step.runScript(step.node.script) : step.instance.startToken),
};

/** Waits for a person. What the form shows is worked out here, once; the answers become the end token. */
export const userTask: Behaviour<UserTask> = {
  run(step) {
    const { formFields, customForm, assignedUsersConfig } = step.node;
    const assignees = assignedUsersConfig?.trim() ? step.evaluate(assignedUsersConfig) : [];
    step.instance.userTaskConfig = {
      formFields: formFields.map((field) => ({
        ...field,
        label: field.label && step.interpolate(field.label),
        defaultValue: field.defaultValue && step.interpolate(field.defaultValue),
        customForm: field.customForm && step.interpolate(field.customForm),
      })),
      customForm: customForm && step.interpolate(customForm),
      assignedUserIds: [assignees].flat().map(String),
    };
    return waits;
  },
};
