import { DialogRenderer, type DialogRendererProps } from './DialogRenderer';
import { FileDialog } from './FileDialog';

/** The dialog that its options describe, the window's own file dialogs included. */
export function Dialog(props: DialogRendererProps & Required<Pick<DialogRendererProps, 'responseCallback'>>) {
  const { options, responseCallback } = props;
  if (options.type === 'custom' || options.type === 'message-box') return <DialogRenderer {...props} />;
  return <FileDialog options={options} responseCallback={responseCallback} />;
}
