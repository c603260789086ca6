import type { Disposable } from '../../base/AbstractEmitter';
import { hashContent } from '../../base/hashContent';
import type { FileHandlingService } from '../files/FileHandlingService';
import type { Halvek } from '../Halvek';
import { completeDelayedWrites } from './commitFocusedInput';
import type { DocumentMetadata } from './EditorDocument';
import { EditorDocumentModel } from './EditorDocumentModel';

/** What became of the file below a document, as the banners above it tell. */
export interface FileProblems {
  removedFromFileSystem: boolean;
  errorOnReloadingFile: boolean;
  fileChangedFromOutside: boolean;
  /** Its new name. */
  fileRenamedFromOutside: string | null;
}

interface FileVersion {
  /** As the document has it. */
  text: string;
  /** Of the bytes. */
  hash: string;
}

const replacement = '\uFFFD';
const noProblems: FileProblems = {
  removedFromFileSystem: false,
  errorOnReloadingFile: false,
  fileChangedFromOutside: false,
  fileRenamedFromOutside: null,
};

/**
 * The text of a file that other programs may change too. What is shown follows from three texts: that on which the edits are based, that of
 * the file, and that of the document. Without edits of its own the document shows what the file holds; with edits it keeps them, and no
 * save replaces a version that the user has not seen.
 */
export abstract class TextFileModel extends EditorDocumentModel<string> {
  /** Grows whenever the text of the file takes the place of that in the document. */
  revision = 0;
  /** Bytes that are no UTF-8 were replaced while reading: saving would write the replacements. */
  isReadOnly = false;
  problems = noProblems;
  private baseHash = '';
  /** Null where only the hash is known, as after a restart with edits. */
  private baseText: string | null = null;
  /** Null for one that is gone. A new document has an empty one. */
  private file: FileVersion | null = null;
  private watch: Disposable | null = null;
  /** Counts what was learned of the file: an answer that comes after a later one is no news. */
  private readings = 0;

  constructor(
    uri: string,
    protected readonly files: FileHandlingService,
  ) {
    super(uri);
  }

  /** What the document shows, but for the edits since; null where only its hash is known. */
  getBaseText(): string | null {
    return this.baseText;
  }

  getCurrentFilename(): string {
    return this.files.getFilename(this.uri);
  }

  /** Of what the file held when the edits began. */
  getFileHash(): string {
    return this.baseHash;
  }

  /** Reads the file. Edits that were stored when the window ended come back instead of its text, together with the hash of their base. */
  async open(unsavedText: string | null, metadata: DocumentMetadata | null): Promise<this> {
    this.file = this.files.isBufferProtocol(this.uri) ? { text: '', hash: '' } : await this.readFile(unsavedText !== null);
    if (this.file?.text.trim() === '') this.file.text = await this.createText(this.file.text);
    const text = unsavedText ?? this.file!.text;
    await this.showText(text, metadata);
    this.isReadOnly = unsavedText === null && text.includes(replacement);
    this.setBase(this.file);
    const storedHash = metadata?.fileHash as string | undefined;
    if (!this.isUnedited(text) && storedHash !== undefined && ![storedHash, metadata?.writtenHash].includes(this.baseHash))
      this.setBase({ text: hashContent(text) === storedHash ? text : null, hash: storedHash });
    this.updateOriginalAndCurrentData(this.file?.text ?? null, text);
    this.announceProblems();
    if (this.isOutdated() && this.isUnedited(text)) await this.takeOverFile(); // it was stored without edits, for want of its file
    this.startWatching();
    void this.followFile(); // another program may have written it meanwhile
    return this;
  }

  override updateCurrentData(current: string | null): void {
    super.updateCurrentData(current);
    if (this.isOutdated() && this.isUnedited(current)) void this.takeOverFile(); // an undo has brought the old version back
  }

  override updateUri(uri: string): void {
    if (uri === this.uri) return;
    super.updateUri(uri);
    this.startWatching();
    void this.followFile();
  }

  override markAsSaved(uri: string, text: string): void {
    this.readings++; // what is being read now is older than what was written
    this.file = { text, hash: hashContent(text) };
    this.setBase(this.file);
    if (uri !== this.uri) {
      super.updateUri(uri);
      this.startWatching();
    }
    this.updateOriginalAndCurrentData(text, this.currentData);
    this.announceProblems();
  }

  announceWriting(text: string): void {
    this.updateMetadata({ writtenHash: hashContent(text) });
  }

  override onEditorDocumentWillClose(): void {
    this.readings++;
    this.watch?.dispose();
  }

  /** Another program has written the file. Afterwards a save may replace that version, if the user agrees. */
  async askForReplacing(halvek: Halvek): Promise<boolean> {
    await this.followFile();
    const text = `Another program has changed "${this.getCurrentFilename()}" since you opened it. Do you want to replace its version with yours?`;
    const { response } = await halvek.dialog.open({
      type: 'message-box',
      content: { type: 'text', text },
      actions: [
        { response: 'cancel', label: 'Cancel', cancel: true },
        { response: 'compare', label: 'Show differences', default: true },
        { response: 'replace', label: 'Replace', dangerous: true },
      ],
    });
    const mayReplace = response === 'replace' || (response === 'compare' && (await this.showDifferences(halvek, true)));
    if (mayReplace) this.setBase({ text: null, hash: this.file?.hash ?? '' });
    return mayReplace;
  }

  /** Looks at the file, and shows what it holds now unless there are edits. */
  async followFile(): Promise<void> {
    if (!this.files.isLocalFilename(this.uri)) return;
    const reading = ++this.readings;
    const file = await this.readFile(true);
    if (reading !== this.readings || (file && file.hash === this.file?.hash && !this.isOutdated())) return;
    if (!this.isTyping()) await this.completeEdits(); // what was typed just now is an edit too, but not half a name
    if (reading !== this.readings) return;
    this.file = file;
    if (file === null) this.isReadOnly = false;
    if (file && this.isUnedited(this.currentData)) return this.takeOverFile();
    if (file?.hash === this.baseHash) this.baseText = file!.text;
    this.updateOriginalAndCurrentData(file?.text ?? null, this.currentData);
    this.announceProblems();
  }

  /** Answers whether the user wants to replace the version of the file; never where the differences are shown in a tab. */
  async showDifferences({ dialog, files }: Halvek, mayReplace: boolean): Promise<boolean> {
    const { response } = await dialog.open({
      title: files.getFilename(this.uri),
      className: 'modal-dialog--wide',
      content: [
        { type: 'text', text: 'The file as it is now, and your version:' },
        {
          type: 'diff',
          id: 'differences',
          language: 'text',
          size: 'tall',
          readOnly: true,
          focus: true,
          beforeValue: this.file?.text ?? '',
          afterValue: this.currentData ?? '',
        },
      ],
      actions: mayReplace
        ? [
            { response: 'cancel', label: 'Cancel', cancel: true },
            { response: 'replace', label: 'Replace', dangerous: true },
          ]
        : [{ response: 'close', label: 'Close', cancel: true, default: true }],
    });
    return response === 'replace';
  }

  /** For a file that got another name on the disk, perhaps that of one that is open too. */
  async renameCurrentFile(filename: string, { editors }: Halvek): Promise<void> {
    const uri = this.files.getUriForFilename(this.files.joinPaths(this.files.getContainingDirectory(this.uri), filename));
    if (!(await editors.freeAddresses([uri]))) return;
    this.updateUri(uri);
    this.updateLabel(filename);
  }

  protected load(): Promise<string> {
    return this.files.load(this.uri);
  }

  /** What a new document and an empty file begin with. */
  protected async createText(blankText: string): Promise<string> {
    return blankText;
  }

  /** Comes before the text is the document's. A failure leaves what is shown. */
  protected async showText(_text: string, _metadata?: DocumentMetadata | null): Promise<void> {}

  override async completeEdits(): Promise<void> {
    completeDelayedWrites();
  }

  /** Whether another text would close what the user is writing in. The file is followed again at its end. */
  protected isTyping(): boolean {
    return false;
  }

  private async readFile(mayBeMissing: boolean): Promise<FileVersion | null> {
    try {
      const hash = await this.files.getHash(this.uri); // first: of a change in between, the text is the newer one, and the next save asks
      return hash === this.file?.hash ? this.file : { text: await this.load(), hash };
    } catch (error) {
      if (mayBeMissing) return null;
      throw error;
    }
  }

  private async takeOverFile(): Promise<void> {
    if (this.isTyping()) return this.announceProblems();
    const file = this.file!;
    try {
      if (file.text !== this.currentData) await this.showText(file.text);
    } catch {
      this.updateOriginalAndCurrentData(file.text, this.currentData);
      return this.announceProblems({ errorOnReloadingFile: true });
    }
    if (file !== this.file) return; // written or read anew meanwhile
    this.setBase(file);
    this.isReadOnly = file.text.includes(replacement);
    if (file.text !== this.currentData) this.revision++;
    this.updateOriginalAndCurrentData(file.text, file.text);
    this.announceProblems();
  }

  private setBase(base: { text: string | null; hash: string } | null): void {
    [this.baseHash, this.baseText] = [base?.hash ?? '', base?.text ?? null];
  }

  private isOutdated(): boolean {
    return this.file !== null && this.file.hash !== this.baseHash;
  }

  private isUnedited(text: string | null): boolean {
    return text === this.baseText || text === this.file?.text;
  }

  private announceProblems(
    problems: Partial<FileProblems> = { removedFromFileSystem: this.file === null, fileChangedFromOutside: this.isOutdated() },
  ): void {
    this.problems = { ...noProblems, ...problems };
    this.updateMetadata({ ...this.problems, fileHash: this.baseHash });
  }

  private startWatching(): void {
    this.watch?.dispose();
    const follow = async (kind: string, path: string) => {
      await this.followFile();
      if (kind === 'rename' && this.file === null)
        this.announceProblems({ fileRenamedFromOutside: this.files.getFilename(`file://${path}`) });
    };
    this.watch = this.files.isLocalFilename(this.uri) ? this.files.watchFile(this.uri, (kind, path) => void follow(kind, path)) : null;
  }
}
