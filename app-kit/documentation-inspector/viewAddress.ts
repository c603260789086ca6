import { editPageQuery } from '../editPageQuery';

export const defaultSplitterSize = 30;

/** What the address of the page says of the view. */
export function readView(): { selectedElementIds: string[]; splitterSize: number } {
  const query = new URLSearchParams(location.search);
  const splitterSize = Number.parseFloat(query.get('splitterSize') ?? '');
  return { selectedElementIds: query.getAll('selected'), splitterSize: Number.isNaN(splitterSize) ? defaultSplitterSize : splitterSize };
}

/** The fragment stays as long as it names an element of the page. */
export function writeView(selectedElementIds: string[], splitterSize: number): void {
  const { hash } = location;
  const target = findTarget(hash);
  const edit = (query: URLSearchParams) => {
    query.delete('splitterSize');
    query.delete('selected');
    if (splitterSize !== defaultSplitterSize) query.set('splitterSize', String(splitterSize));
    for (const id of selectedElementIds) query.append('selected', id);
  };
  editPageQuery(edit, { keepsFragment: target !== null });
  if (!target) return;
  location.hash = hash; // only now it is the target of the page
  target.scrollIntoView();
}

function findTarget(hash: string): Element | null {
  try {
    return document.getElementById(decodeURIComponent(hash.slice(1)));
  } catch {
    return null; // a stray "%"
  }
}
