/*
 * Gives labs pages their common frame: the children in the editor's content area, below a heading
 * that is left out when the title is missing or empty.
 */
import type { ReactNode } from 'react';
import { EditorContent } from '../../../components/frame/EditorFrame';
import type { Halvek } from '../../../workbench/Halvek';
import type { ContributorLabsDocumentModel } from '../ContributorLabsDocumentModel';

export interface PageProps {
  quarrow: Halvek;
  model: ContributorLabsDocumentModel;
}

export function Page({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <EditorContent>
      <div className="labs-page">
        {title && <h1>{title}</h1>}
        {children}
      </div>
    </EditorContent>
  );
}
