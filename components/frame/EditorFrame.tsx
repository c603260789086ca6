import type { ReactNode, Ref } from 'react';

interface Props {
  children?: ReactNode;
}

// What every document is drawn in: a toolbar, a title and the content, each in this order and each optional.
export const EditorFrame = ({ children }: Props) => children;
export const EditorToolbar = ({ children }: Props) => <div className="editor-toolbar">{children}</div>;
export const EditorToolbarLeft = ({ children }: Props) => <div className="editor-toolbar__left">{children}</div>;
export const EditorToolbarRight = ({ children }: Props) => <div className="editor-toolbar__right">{children}</div>;
export const EditorTitle = ({ children }: Props) => <div className="editor-title">{children}</div>;
export const EditorTitleLeft = ({ children }: Props) => <div className="editor-title__left">{children}</div>;
export const EditorTitleRight = ({ children }: Props) => <div className="editor-title__right">{children}</div>;

/** `htmlRef` gets the element in which the document mounts its canvas or editor. */
export const EditorContent = ({ htmlRef, children }: Props & { htmlRef?: Ref<HTMLDivElement> }) => (
  <div ref={htmlRef} className="editor__content">
    {children}
  </div>
);
