import { useEffect, useReducer, useState } from 'react';
import type { EditorDocument } from '../workbench/editors/EditorDocument';
import type { EditorDocumentModel } from '../workbench/editors/EditorDocumentModel';
import type { ModelType } from '../workbench/editors/EditorDocumentModelManager';
import type { Halvek } from '../workbench/Halvek';

/** The model of a document, why there is none, or null until either is known. */
export function useEditorDocumentModel<Model extends EditorDocumentModel>(
  { editors, files }: Halvek,
  editorDocument: EditorDocument,
  modelClass: ModelType<Model>,
): Model | Error | null {
  const [model, setModel] = useState<Model | Error | null>(null);
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new attempt asks again
  useEffect(() => {
    let isShown = true;
    const show = (result: Model | Error) => isShown && setModel(result);
    editors.getEditorDocumentModel(editorDocument, modelClass).then(show, show);
    return () => {
      isShown = false;
    };
  }, [editors, editorDocument, modelClass, attempt]);

  const hasFailed = model instanceof Error;
  useEffect(() => {
    if (!hasFailed || !files.isLocalFilename(editorDocument.uri)) return;
    const watch = files.watchFile(editorDocument.uri, tryAgain); // somebody may mend it
    tryAgain(); // or has done so since it was read
    return () => watch.dispose();
  }, [files, editorDocument, hasFailed]);
  return model;
}
