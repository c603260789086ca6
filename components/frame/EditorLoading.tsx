/** Until a document can be shown. */
export const EditorLoading = () => (
  <div className="editor-loading__backdrop">
    <i className="fal fa-cog fa-spin" />
  </div>
);

/** Until the text of a document is read. It shows nothing, as that is soon; what is typed meanwhile waits for the text. */
export const TextLoading = () => <div data-takes-text />;
