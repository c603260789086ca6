import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { EditorDocumentModel } from '../../workbench/editors/EditorDocumentModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';
import type { Halvek } from '../../workbench/Halvek';

/** An example's text as the contributor left it. */
export interface ExampleEdit {
  data: string;
  valueIsValid: boolean;
}

/** Keeps the edited examples in the metadata of the open document: they last as long as its tab, also over a restart. */
export class ContributorLabsDocumentModel extends EditorDocumentModel<null> {
  static async create(
    uri: string,
    _currentData: unknown,
    _metadata: DocumentMetadata | null,
    _files: FileHandlingService,
    halvek: Halvek,
  ): Promise<ContributorLabsDocumentModel> {
    return new ContributorLabsDocumentModel(uri, halvek);
  }

  constructor(
    uri: string,
    private readonly halvek: Halvek,
  ) {
    super(uri);
  }

  getExampleData(exampleId: string): ExampleEdit | null {
    const editorDocument = this.halvek.editors.getEditorDocumentByUri(this.uri);
    return (editorDocument?.metadata[exampleId] as ExampleEdit | undefined) ?? null;
  }

  setExampleData(exampleId: string, edit: ExampleEdit): void {
    this.updateMetadata({ [exampleId]: edit });
  }

  resetExampleData(exampleId: string): void {
    this.updateMetadata({ [exampleId]: undefined });
  }
}
