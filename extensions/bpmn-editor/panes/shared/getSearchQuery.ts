import type { SearchQuery } from '../../../../components/panes/matchesSearchPhrase';
import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';

/** What the user searches for in the diagram: text fields mark values in which it occurs. */
export const getSearchQuery = ({ metadata }: EditorDocument) => metadata.searchQuery as SearchQuery | undefined;
