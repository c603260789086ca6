/*
 * Draws a single line of hint for a text document, or nothing. The state of the file comes from
 * the document's metadata, where a missing entry counts as null.
 */
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { FileState } from '../../workbench/editors/TextFileModel';
import { useEventValue } from '../useEventValue';

const hints: Record<Exclude<FileState, null>, string> = {
  changed: 'Another program changed this file. Saving replaces its version with yours.',
  removed: 'This file was removed. Save it to keep the text.',
};

const metadataEvents = ['EVENT_EDITOR_DOCUMENT_METADATA_UPDATED'] as const;

interface Props extends EditorRendererProps {
  isReadOnly?: boolean;
}

/** Says why a text can't be edited, or what became of the file below one with unsaved changes. */
export function FileHint({ quarrow, editorDocument: { metadata }, isReadOnly }: Props) {
  const fileState = useEventValue(quarrow.editors, metadataEvents, () => (metadata.fileState as FileState | undefined) ?? null);
  // Being read-only goes before any file state and hides it. The return has to stay below the
  // hook, which must run on each render.
  if (isReadOnly) return <div className="editor__hint">This file is no UTF-8 text. It can be read here, but saving would damage it.</div>;
  return fileState && <div className="editor__hint">{hints[fileState]}</div>;
}
