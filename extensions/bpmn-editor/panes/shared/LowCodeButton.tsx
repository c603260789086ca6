import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import type { PaneFormProps } from './PaneForm';

interface Props extends Pick<PaneFormProps, 'model' | 'quarrow'> {
  title: string;
  /** Makes what the name stands for. It comes with another extension. */
  command: string;
  name: string;
}

/** Goes on in a low-code editor with what the diagram only names. */
export function LowCodeButton({ quarrow, model, title, command, name }: Props) {
  const { commands, icons } = quarrow;
  if (!commands.isRegistered(command)) return null;
  const Icon = icons.getComponent();
  return (
    <button
      type="button"
      className="pane-header__icon"
      title={title}
      disabled={!name}
      onClick={() => commands.executeCommand(command, [getFlowName(model), name])}
    >
      <Icon id="lowcode/editor" />
    </button>
  );
}

function getFlowName({ bpmnComponentAdapter }: BpmnDocumentModel): string {
  const { businessObject } = bpmnComponentAdapter.getCanvas().getRootElement();
  const { name, id } = businessObject.participants?.[0]?.processRef ?? businessObject;
  return name || id || 'Unknown Process';
}
