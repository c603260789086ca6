/*
 * Renders the title bar of a comparison: the names of the compared files on the left, the change
 * counter with its two step buttons on the right. What is compared is read from the document's
 * URI, while the counter and the steps go through the model. File names are links that focus or
 * open the file they name.
 */
import type { ReactNode } from 'react';
import { EditorTitle, EditorTitleLeft, EditorTitleRight } from '../../../components/frame/EditorFrame';
import { EditorTitleDropdown, EditorTitleIcon } from '../../../components/frame/editorTitleItems';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { parseBpmnDiffUri } from '../comparisonUri';
import type { BpmnDiffDocumentModel } from '../document/BpmnDiffDocumentModel';

/** Says what is compared, and leads from change to change. */
export function ComparisonTitle({ quarrow, editorDocument, model }: EditorRendererProps & { model: BpmnDiffDocumentModel }) {
  const { editors, files } = quarrow;
  // The defaults give `link` and `getLocalBasename` a string even if the URI lacks one of the
  // files.
  const { beforeUri = '', beforeData, afterUri = '', afterData } = parseBpmnDiffUri(editorDocument.uri);
  const link = (uri: string) => (
    <button type="button" className="btn-link" onClick={() => editors.focusOrOpenEditorDocument(uri)}>
      {files.getLocalBasename(uri)}
    </button>
  );
  // Keyed by the data of both sides, as in `original/current`. These pairs link the before file
  // alone. Any other pair, also one with a side undefined, finds no entry and falls back to the
  // general sentence that links both files.
  const sentences: Record<string, ReactNode> = {
    'original/current': <>Comparing the last saved version of '{link(beforeUri)}' (before) with the unsaved working copy (after).</>,
    'current/original': <>Comparing your changes of '{link(beforeUri)}' (before) with the new data of the file (after).</>,
  };
  /** The panel explains the change. */
  const step = (select: () => void) => () => {
    quarrow.panes.showPaneArea('right');
    select();
  };
  // Without a current change the counter shows a dash, for example "Change - / 7".
  const { currentChangeNumber, maxChangeNumber } = model.getCurrentAndMaxChanges();
  return (
    <EditorTitle>
      <EditorTitleLeft>
        <EditorTitleIcon quarrow={quarrow} icon="fas fa-code-branch" />
        <EditorTitleDropdown
          quarrow={quarrow}
          label={files.getLocalBasename(beforeUri) || '...'}
          sublabel={
            <span className="bpmn-diff__sentence">
              {sentences[`${beforeData}/${afterData}`] ?? (
                <>
                  Comparing '{link(beforeUri)}' (before) with '{link(afterUri)}' (after).
                </>
              )}
            </span>
          }
        />
      </EditorTitleLeft>
      <EditorTitleRight>
        <span className="bpmn-diff__counter">
          Change {currentChangeNumber ?? '-'} / {maxChangeNumber}
        </span>
        <StepButton title="Previous change" icon="far fa-chevron-left" onClick={step(() => model.selectPreviousChange())} />
        <StepButton title="Next change" icon="far fa-chevron-right" onClick={step(() => model.selectNextChange())} />
      </EditorTitleRight>
    </EditorTitle>
  );
}

const StepButton = ({ title, icon, onClick }: { title: string; icon: string; onClick(): void }) => (
  <button type="button" className="pane-header__icon" title={title} onClick={onClick}>
    <i className={icon} />
  </button>
);
