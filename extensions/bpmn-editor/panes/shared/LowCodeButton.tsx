import { getFlowName } from '../../shared/elements/businessObjects';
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
  const getRoot = () => model.bpmnComponentAdapter.getCanvas().getRootElement().businessObject;
  return (
    <button
      type="button"
      className="pane-header__icon"
      title={title}
      disabled={!name}
      onClick={() => commands.executeCommand(command, [getFlowName(getRoot()), name])}
    >
      <Icon id="lowcode/editor" />
    </button>
  );
}
