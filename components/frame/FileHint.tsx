import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { FileState } from '../../workbench/editors/TextFileModel';
import { useEventValue } from '../useEventValue';

const hints: Record<Exclude<FileState, null>, string> = {
  changed: 'Another program changed this file. Saving replaces its version with yours.',
  removed: 'This file was removed. Save it to keep the text.',
};

const metadataEvents = ['EVENT_EDITOR_DOCUMENT_METADATA_UPDATED'] as const;

/** Says what became of the file below a text with unsaved changes. */
export function FileHint({ quarrow, editorDocument: { metadata } }: EditorRendererProps) {
  const fileState = useEventValue(quarrow.editors, metadataEvents, () => (metadata.fileState as FileState | undefined) ?? null);
  return fileState && <div className="editor__hint">{hints[fileState]}</div>;
}
