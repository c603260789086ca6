import { useEffect, useState } from 'react';
import type { EditorDocument } from '../workbench/editors/EditorDocument';
import type { EditorDocumentModel } from '../workbench/editors/EditorDocumentModel';
import type { ModelType } from '../workbench/editors/EditorDocumentModelManager';
import type { Halvek } from '../workbench/Halvek';

/** The model of a document, why there is none, or null until either is known. */
export function useEditorDocumentModel<Model extends EditorDocumentModel>(
  { editors }: Halvek,
  editorDocument: EditorDocument,
  modelClass: ModelType<Model>,
): Model | Error | null {
  const [model, setModel] = useState<Model | Error | null>(null);
  useEffect(() => {
    let isShown = true;
    const show = (result: Model | Error) => isShown && setModel(result);
    editors.getEditorDocumentModel(editorDocument, modelClass).then(show, show);
    return () => {
      isShown = false;
    };
  }, [editors, editorDocument, modelClass]);
  return model;
}
