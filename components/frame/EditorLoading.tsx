/** Until a document can be shown. */
export const EditorLoading = () => (
  <div className="editor-loading__backdrop">
    <i className="fal fa-cog fa-spin" />
  </div>
);
