/*
 * Offers a button above the comparison that runs `bpmnDiff.exportBeforeToNewFile`. It hands over
 * the compared document as the sole argument and leaves the dialog and the writing to the command.
 */
import { EditorToolbar, EditorToolbarLeft } from '../../../components/frame/EditorFrame';
import { EditorToolbarButton } from '../../../components/frame/editorToolbarItems';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';

export const ComparisonToolbar = ({ quarrow, editorDocument }: EditorRendererProps) => (
  <EditorToolbar>
    <EditorToolbarLeft>
      <EditorToolbarButton
        quarrow={quarrow}
        icon="far fa-file-download"
        label="Export Before to new file ..."
        command="bpmnDiff.exportBeforeToNewFile"
        commandArgs={[editorDocument]}
      />
    </EditorToolbarLeft>
  </EditorToolbar>
);
