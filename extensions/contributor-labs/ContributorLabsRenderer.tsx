/*
 * Draws one contributor page below a toolbar that leads to the others. The document's URI selects
 * the page and also gives the label of the document. The model is handed to the page, which can
 * keep edited examples in it.
 */
import './contributorLabs.css';
import { useEffect } from 'react';
import { ErrorBoundary } from '../../components/ErrorBoundary';
import { EditorFrame, EditorToolbar, EditorToolbarLeft, EditorToolbarRight } from '../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { EditorToolbarButton, EditorToolbarMenu } from '../../components/frame/editorToolbarItems';
import { useEditorDocumentModel } from '../../components/useEditorDocumentModel';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { ContributorLabsDocumentModel } from './ContributorLabsDocumentModel';
import { pages } from './pages/pages';

/** Each page is a document of its own. */
export function ContributorLabsRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  // Three outcomes are told apart below: an Error shows the loading error, no model yet leaves the
  // body empty, and a model lets the page draw.
  const model = useEditorDocumentModel(quarrow, editorDocument, ContributorLabsDocumentModel);
  // "about:contributor-labs", with or without a final slash, leaves an empty id and so gives
  // "home"; "about:contributor-labs/treeview" gives "treeview".
  const pageId = editorDocument.uri.replace(/^about:contributor-labs\/?/, '') || 'home';
  const label = getPageLabel(pageId);
  // Kept in an effect because it changes the workbench, which must not happen while rendering.
  useEffect(() => quarrow.editors.updateEditorDocumentLabel(editorDocument, label), [quarrow, editorDocument, label]);

  // An unknown id finds no page; the check below then leaves the body empty. The toolbar stands
  // outside the error boundary, so a page that fails to draw does not take the navigation with it.
  const Page = pages.get(pageId);
  return (
    <EditorFrame>
      <EditorToolbar>
        <EditorToolbarLeft>
          <EditorToolbarButton
            quarrow={quarrow}
            icon="contributor-labs/document-type/default"
            tooltip="Home"
            command="std.editor.focusOrOpenDocument"
            commandArgs={['about:contributor-labs']}
          />
          {['notifications', 'dialogs', 'treeview', 'quickjump'].map((id) => (
            <EditorToolbarButton
              key={id}
              quarrow={quarrow}
              label={getPageLabel(id)}
              command="std.editor.focusOrOpenDocument"
              commandArgs={[`about:contributor-labs/${id}`]}
            />
          ))}
        </EditorToolbarLeft>
        <EditorToolbarRight>
          <EditorToolbarMenu
            quarrow={quarrow}
            icon="std/dots-horizontal"
            label="More"
            menuId="contributor-labs/editor-toolbar/more-pages"
            menuArgs={[]}
          />
        </EditorToolbarRight>
      </EditorToolbar>
      {model instanceof Error ? (
        <EditorLoadingError errorMessage={model} />
      ) : (
        <ErrorBoundary>{model && Page && <Page quarrow={quarrow} model={model} />}</ErrorBoundary>
      )}
    </EditorFrame>
  );
}

/** "property_panel" gives "Property Panel". */
const getPageLabel = (pageId: string): string => pageId.replaceAll('_', ' ').replace(/(^| )\S/g, (start) => start.toUpperCase());
