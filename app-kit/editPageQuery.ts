/** Rewrites the query in the address of the page, without a new entry in its history. */
export function editPageQuery(edit: (query: URLSearchParams) => void, { keepsFragment = true } = {}): void {
  const query = new URLSearchParams(location.search);
  edit(query);
  history.replaceState(history.state, '', `?${query}${keepsFragment ? location.hash : ''}`);
}

export const getPageParameter = (name: string): string | null => new URLSearchParams(location.search).get(name);

export const setPageParameter = (name: string, value: string | null): void =>
  editPageQuery((query) => (value === null ? query.delete(name) : query.set(name, value)));
