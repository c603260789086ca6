/*
 * Turns a help address into a document model. The static create loads the text first, as a
 * constructor can't wait for it, and the constructor then takes the label from the title.
 */
import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { EditorDocumentModel } from '../../workbench/editors/EditorDocumentModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';
import type { Halvek } from '../../workbench/Halvek';
import type { HelpText } from '../../workbench/help-texts/HelpTextManager';

/** A help text as a document that nobody changes. */
export class HelpTextDocumentModel extends EditorDocumentModel<null> {
  static async create(
    uri: string,
    _currentData: unknown,
    _metadata: DocumentMetadata | null,
    _files: FileHandlingService,
    halvek: Halvek,
  ): Promise<HelpTextDocumentModel> {
    return new HelpTextDocumentModel(uri, await halvek.helpTexts.loadHelpText(uri.replace(/^help:\/\//, '')));
  }

  constructor(
    uri: string,
    private readonly helpText: HelpText,
  ) {
    super(uri);
    const title = getTitle(helpText);
    // Without a title the label stays as the base class has it.
    if (title) this.updateLabel(title);
  }

  getMarkdown(): string {
    return this.helpText.markdown;
  }
}

export function getTitle({ metadata }: HelpText): string | null {
  // A title that was read as a number becomes text. A missing or empty one gives null, so that
  // callers can fall back with ??.
  return metadata.title ? String(metadata.title) : null;
}
