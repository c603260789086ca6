/*
 * Shows the documentation of the selected BPMN element in a pane, for editing in an open BPMN file
 * and for reading in the viewers. Pane draws the header and, unless collapsed, the content; the
 * content picks a view by document type and hands it the same props. The selection lives in the
 * document's model, not here: both views read it on render and answer with a hint unless exactly
 * one element is selected.
 */
import './documentationPane.css';
import type { ReactNode } from 'react';
import { MarkdownEditor } from '../../components/markdown-editor/MarkdownEditor';
import { PaneInner } from '../../components/panes/PaneInner';
import type { PaneProps, PaneProvider } from '../../workbench/panes/PaneProvider';
import { BpmnElementKind } from '../bpmn-editor/shared/elements/BpmnElementKind';
import type { DeployedDiagram, EditedDiagram } from './diagramModels';
import { ElementDocumentation } from './ElementDocumentation';
import { FormFields } from './FormFields';

export const paneProvider: PaneProvider = {
  getPaneTitle: (editorDocument) => (editorDocument?.documentType === 'bpmn' ? 'BPMN Documentation Editor' : 'BPMN Documentation Viewer'),
  Pane(props) {
    const { collapsed, connectDragSource, editorDocument, editorDocumentModel, quarrow } = props;
    return (
      <PaneInner>
        {connectDragSource(
          <div className="pane-header">
            <div className="pane-header__title">{paneProvider.getPaneTitle(editorDocument, editorDocumentModel, quarrow)}</div>
          </div>,
        )}
        {!collapsed && <BpmnDocumentationEditor_PaneContent {...props} />}
      </PaneInner>
    );
  },
  PaneContent: BpmnDocumentationEditor_PaneContent,
};

/**
 * Keyed by documentType. A type without an entry gives undefined, which the pane content answers
 * with its hint, so another kind of document needs a line here.
 */
const views: Record<string, (props: PaneProps) => ReactNode> = {
  bpmn: EditorView,
  RemoteBpmnViewerDocument: ViewerView,
  ProcessInstanceViewerEditorDocument: ViewerView,
};

function BpmnDocumentationEditor_PaneContent(props: PaneProps) {
  const { editorDocument, editorDocumentModel } = props;
  // Falsy while the document or its model is missing, so both views may rely on having them. The
  // capital letter makes JSX treat the variable as a component.
  const View = editorDocument && editorDocumentModel && views[editorDocument.documentType];
  return <div className="pane__content documentation-pane">{View ? <View {...props} /> : 'Open a BPMN to get started.'}</div>;
}

function EditorView({ quarrow, editorDocument, editorDocumentModel }: PaneProps) {
  const model = editorDocumentModel as unknown as EditedDiagram;
  const element = model.selection.getOnlyElementOrNull();
  if (!element)
    return model.selection.countElements() === 0
      ? 'Select an Element to view or edit the documentation.'
      : 'Cannot edit multiple elements simultaneously. Select a single Element to edit its documentation.';
  // A new key makes React mount both children afresh, so component state of one element is not
  // carried over to the next. The prefix below keeps the two sibling keys different.
  const key = model.selection.getKey();
  return (
    <>
      <Header {...element} />
      <ElementDocumentation key={key} quarrow={quarrow} documentUri={editorDocument!.uri} model={model} element={element} />
      {element.type === BpmnElementKind.UserTask && (
        <FormFields key={`fields of ${key}`} quarrow={quarrow} model={model} taskId={element.id} />
      )}
    </>
  );
}

function ViewerView({ quarrow, editorDocumentModel }: PaneProps) {
  // With nothing selected, element is undefined. The editor's key below holds the text as well as
  // the id, so changed documentation mounts a new editor even while the same element stays
  // selected.
  const [element, ...others] = (editorDocumentModel as unknown as DeployedDiagram).selectedElements;
  if (!element) return 'Select an Element to view its documentation.';
  if (others.length > 0) return 'Select a single Element to view its documentation.';
  return (
    <>
      <Header {...element} />
      {element.documentation ? (
        <div className="documentation-pane__text">
          <MarkdownEditor key={`${element.id} ${element.documentation}`} quarrow={quarrow} data={element.documentation} readonly />
        </div>
      ) : (
        <p className="text-muted">This element has no documentation.</p>
      )}
    </>
  );
}

/**
 * An empty name falls back to the id, too, which ?? would not do.
 */
const Header = ({ id, name }: { id: string; name?: string }) => (
  <h2 className="documentation-pane__header">Documentation for Element {name || id}</h2>
);
