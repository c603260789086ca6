/*
 * Shows one text of a diagram element, or of one of its form fields, as a code editor in its own
 * tab. The address of the tab names the parent diagram, the element and, where there is one, the
 * form field. From it the editor finds the parent's model, and the read and write functions of the
 * given type work on that model.
 */
import { parseFragmentUri } from '../../../../base/fragmentUris';
import { MultiLineCodeEditor } from '../../../../components/code-editor/MultiLineCodeEditor';
import { EditorContent, EditorFrame, EditorToolbar, EditorToolbarLeft } from '../../../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../../../components/frame/EditorLoadingError';
import { EditorToolbarItem } from '../../../../components/frame/editorToolbarItems';
import { FileBanners } from '../../../../components/frame/FileBanners';
import { useEditorDocumentModel } from '../../../../components/useEditorDocumentModel';
import { useEvent } from '../../../../components/useEvent';
import type { EditorRendererProps } from '../../../../workbench/editors/EditorDocument';
import { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import { isOfKind } from '../../shared/elements/assertElementKind';
import { RuntimeExpressionsHintLink } from '../../shared/runtimeExpressionsHint';
import { loadDeclarations } from '../shared/loadDeclarations';
import type { FragmentType } from './fragmentTypes';
import { getHeading } from './nameFragmentTabs';

/** One text of an element in a tab of its own. It belongs to the diagram, which has its undo steps and is saved in its place. */
export function FragmentEditor({ quarrow, editorDocument, type }: EditorRendererProps & { type: FragmentType }) {
  const { editors } = quarrow;
  // The type is a tuple: its fourth item reads and writes the text, its fifth holds options and
  // may be left out.
  const [, , , text, { kind, language = 'javascript', isFormField, isDataSource } = {}] = type;
  useEvent(editors, 'EVENT_EDITOR_DOCUMENT_DATA_UPDATED');
  // read at each draw: renaming the element or the diagram gives the tab another address
  const { parentUri, fragmentId, data } = parseFragmentUri(editorDocument.uri);
  const parent = editors.getEditorDocumentByUri(parentUri);
  // Without its diagram there is nothing to read from or write to, so a missing parent is an error
  // and not an empty tab.
  if (!parent) throw new Error(`Could not get EditorDocument for uri: ${parentUri}`);
  // Must stay above the two returns below: React needs its hooks to run in the same order at each
  // draw.
  const model = useEditorDocumentModel(quarrow, parent, BpmnDocumentModel);
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  if (!model) return null;
  const { elements } = model;
  const element = elements.getById(fragmentId);
  // True when the element was deleted, when its id now belongs to another kind of element, or when
  // the form field is no longer there. The editor is still drawn then, but read-only.
  const isGone =
    !element ||
    (kind && !isOfKind(element.type, kind)) ||
    (isFormField && !elements.getFormFieldIds(fragmentId).includes(data.formFieldId!));
  // Both the element's name and the diagram's label lead back to the parent.
  const showParent = () => editors.focusOrOpenEditorDocument(parent);
  return (
    <EditorFrame>
      <EditorToolbar>
        <EditorToolbarLeft>
          <EditorToolbarItem quarrow={quarrow} label={getHeading(type, data.formFieldId)}>
            <span>
              "
              <button type="button" className="btn-link" onClick={showParent}>
                {element?.name}
              </button>
              " ({fragmentId}) in{' '}
              <button type="button" className="btn-link" onClick={showParent}>
                {parent.label}
              </button>
            </span>
          </EditorToolbarItem>
        </EditorToolbarLeft>
        {isFormField && <RuntimeExpressionsHintLink quarrow={quarrow} />}
      </EditorToolbar>
      <FileBanners quarrow={quarrow} model={model} />
      <EditorContent>
        <MultiLineCodeEditor
          quarrow={quarrow}
          language={language}
          lineNumbers
          autoFocus
          readOnly={isGone}
          htmlAttributes={{ 'aria-label': editorDocument.label }}
          initialValue={(element && text.read(elements, fragmentId, data.formFieldId)) ?? ''}
          declarationFiles={
            language === 'javascript' ? loadDeclarations(quarrow, parent, [isDataSource ? 'DataObject' : 'Default'], fragmentId) : undefined
          }
          onChange={(newText) => {
            const latest = parseFragmentUri(editorDocument.uri); // the element may have got another id since this was drawn
            // Text for an element that no longer exists is dropped. The form field's id comes from
            // the same fresh address, not from the drawn one.
            if (elements.getById(latest.fragmentId)) text.write(elements, latest.fragmentId, newText, latest.data.formFieldId);
          }}
        />
      </EditorContent>
    </EditorFrame>
  );
}
