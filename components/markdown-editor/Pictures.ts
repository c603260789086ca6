import { decodePath } from '../../workbench/files/getPathOfAddress';
import type { Halvek } from '../../workbench/Halvek';

let lastUpload: Promise<unknown> = Promise.resolve();

/** The pictures that lie beside a document, which names them relative to itself. */
export class Pictures {
  constructor(
    private readonly quarrow: Halvek,
    private documentUri: string,
  ) {}

  /** The document was saved under another name. */
  follow(documentUri: string): void {
    this.documentUri = documentUri;
  }

  /** Stores a new picture under a name that is free, and answers the reference to it. */
  readonly add = (file: File): Promise<string> => {
    const upload = lastUpload.then(() => this.store(file)); // two at once would take the same name
    lastUpload = upload.catch((error) => this.quarrow.showError(error, 'markdown-editor'));
    return upload;
  };

  /** Where the page finds the picture of a reference. */
  readonly getAddress = async (reference: string): Promise<string> => {
    if (/^(https?|data|blob):/i.test(reference)) return reference;
    const { files } = this.quarrow;
    const path = decodePath(reference);
    if (/^file:/i.test(path)) return files.getAddress(path.replace(/^file:\/\//i, ''));
    const directory = files.getContainingDirectoryOrNull(this.documentUri);
    return directory === null
      ? reference
      : files.getAddress(/^([/\\]|[a-z]:)/i.test(path) ? path : `${directory}/${path.replace(/^\.\//, '')}`);
  };

  private async store(file: File): Promise<string> {
    const { files } = this.quarrow;
    const directory = files.getContainingDirectory(this.documentUri);
    const [, stem, extension] = /^(.+?)(\.[^.]*)?$/.exec(file.name)!;
    let name = file.name;
    for (let number = 1; await files.doesFileOrDirectoryExist(files.joinPaths(directory, name)); number++)
      name = `${stem}_${number}${extension ?? ''}`;
    const uri = files.getUriForFilename(files.joinPaths(directory, name));
    if (!(await files.save(uri, new Uint8Array(await file.arrayBuffer())))) throw new Error(`Could not save the picture ${uri}`);
    return `./${encodeURIComponent(name)}`;
  }
}
