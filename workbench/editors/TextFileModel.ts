import type { Disposable } from '../../base/AbstractEmitter';
import type { FileHandlingService } from '../files/FileHandlingService';
import { delayedWrites } from './commitFocusedInput';
import { EditorDocumentModel } from './EditorDocumentModel';

/** What another program did to the file while the document holds edits of its own. */
export type FileState = 'changed' | 'removed' | null;

const replacement = '\uFFFD';

/** The text of a file that other programs may change too. */
export abstract class TextFileModel extends EditorDocumentModel<string> {
  /** Grows whenever the text of the file takes the place of that in the document. */
  revision = 0;
  /** Bytes that are no UTF-8 were replaced while reading: saving would write the replacements. */
  isReadOnly: boolean;
  private watch: Disposable | null = null;
  private textBeforeRemoval: string | null = null;
  private readings = 0;

  /** `savedText` is null for a file that is gone. */
  constructor(
    uri: string,
    savedText: string | null,
    unsavedText: string | null,
    private readonly files: FileHandlingService,
  ) {
    super(uri);
    this.isReadOnly = unsavedText === null && savedText !== null && savedText.includes(replacement);
    this.updateOriginalAndCurrentData(savedText, unsavedText ?? savedText);
    this.announceFileState(savedText === null ? 'removed' : null);
    this.startWatching();
  }

  override updateUri(uri: string): void {
    if (uri === this.uri) return;
    super.updateUri(uri);
    this.startWatching();
  }

  override resetUriAndData(uri: string, original: string | null, current?: string | null): void {
    this.readings++; // what is being read now is older than what was written
    super.resetUriAndData(uri, original, current);
    this.announceFileState(null);
  }

  override onEditorDocumentWillClose(): void {
    this.readings++;
    this.watch?.dispose();
  }

  /** Comes before the event for the new text. */
  protected onTextReplaced(_text: string): void {}

  private startWatching(): void {
    this.watch?.dispose();
    this.watch = this.files.isLocalFilename(this.uri) ? this.files.watchFile(this.uri, (kind) => void this.followFile(kind)) : null;
  }

  /** Without edits of its own the document shows what the file holds now; with edits it keeps them. */
  private async followFile(kind: string): Promise<void> {
    const reading = ++this.readings;
    const text = kind === 'unlink' ? null : await this.files.load(this.uri).catch(() => null); // removed again meanwhile
    if (reading !== this.readings || text === this.originalData) return;
    for (const write of delayedWrites) write(); // what was typed just now is an edit too
    const current = this.currentData;
    const savedText = this.originalData ?? this.textBeforeRemoval;
    if (text === null) {
      this.textBeforeRemoval = savedText;
      this.isReadOnly = false;
      this.updateOriginalAndCurrentData(null, current);
    } else if (current === savedText) {
      this.revision++;
      this.isReadOnly = text.includes(replacement);
      this.onTextReplaced(text);
      this.updateOriginalAndCurrentData(text, text);
    } else this.updateOriginalAndCurrentData(text, current);
    this.announceFileState(text === null ? 'removed' : text === this.currentData ? null : 'changed');
  }

  private announceFileState(fileState: FileState): void {
    this.updateMetadata({ fileState });
  }
}

/** Null for a file that is gone while there is unsaved text of it: that text is then all that is left. */
export async function loadSavedText(
  modelName: string,
  uri: string,
  unsavedText: string | null,
  files: FileHandlingService,
): Promise<string | null> {
  try {
    return await files.load(uri);
  } catch (cause) {
    if (unsavedText !== null) return null;
    throw new Error(`${modelName}.create: Error while loading: ${uri}`, { cause });
  }
}
