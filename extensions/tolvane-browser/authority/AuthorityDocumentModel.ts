import { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';

/** The pages of an authority, of which the workbench keeps nothing. */
export class AuthorityDocumentModel extends EditorDocumentModel<null> {
  static async create(uri: string): Promise<AuthorityDocumentModel> {
    return new AuthorityDocumentModel(uri);
  }

  constructor(uri: string) {
    super(uri);
    this.updateLabel(getAuthorityUrl(uri));
  }
}

export const getAuthorityUrl = (uri: string): string => decodeURIComponent(uri.replace('authority://', ''));
