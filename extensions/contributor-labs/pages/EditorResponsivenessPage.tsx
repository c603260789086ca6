/*
 * Demonstrates CSS classes that follow the size of the editor. The page serves two URIs: the first
 * offers a button that opens the second beside it, and the second explains how to resize the two.
 */
import { Page, type PageProps } from './Page';

/**
 * This is text to be displayed in a pre element; the rules are not applied to the page.
 */
const sample = `.editor--xs .my-element {
  /* from the smallest editor on */
}
.editor--sm .my-element {
  /* from small editors on: what is declared for smaller ones applies as well */
}
.editor--md .my-element {
  /* from medium editors on: what is declared for smaller ones applies as well */
}
.editor--lg .my-element {
  /* from large editors on: what is declared for smaller ones applies as well */
}`;

/**
 * The button appears for exactly one URI, the one the menu opens. Any other URI, such as the
 * responsiveness2 document opened to the side, gets the resizing hint. Changing the first URI
 * means changing it in the menu as well.
 */
export function EditorResponsivenessPage({ quarrow, model }: PageProps) {
  const openSecondEditor = quarrow.commands.getClickHandler()('std.editor.openDocumentToTheSide', [
    'about:contributor-labs/responsiveness2',
  ]);
  return (
    <Page title="Editor Responsiveness">
      {model.getUri() === 'about:contributor-labs/responsiveness' ? (
        <button type="button" className="btn dialog-btn--primary" onClick={(event) => openSecondEditor(event.nativeEvent)}>
          Open second editor
        </button>
      ) : (
        <p>
          <i className="far fa-arrow-left" /> Resize the split editors by dragging the border between them.
        </p>
      )}
      <div className="labs-editor-size" />
      <p>
        Editor contents can be displayed in a responsive way by utilizing special CSS classes, which work like Breakpoints in Media Queries:
      </p>
      <pre>{sample}</pre>
      <p>
        There are six of them: <code>.editor--xs</code>, <code>.editor--sm</code>, <code>.editor--md</code>, <code>.editor--lg</code>,{' '}
        <code>.editor--xl</code> and <code>.editor--xxl</code>.
      </p>
      <div className="labs-page__picture">
        <i className="fad fa-moon-cloud" />
      </div>
    </Page>
  );
}
