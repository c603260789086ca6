/*
 * Offers buttons for the home folder, the folder of the open solution and the recent folders, in
 * this order. A recent folder that equals one of the first two is left out, so that it isn't
 * listed twice. The button of the shown folder is marked by comparing the paths as plain strings.
 */
import type { Halvek } from '../../workbench/Halvek';
import { splitPath } from './paths';

interface Props {
  quarrow: Halvek;
  home: string;
  recentFolders: string[];
  /** The folder that is shown. */
  folder: string;
  openFolder(folder: string): void;
}

interface Place {
  path: string;
  icon: string;
  label: string;
}

/** Folders that one often goes to. */
export function PlaceList({ quarrow, home, recentFolders, folder, openFolder }: Props) {
  const baseUri = quarrow.solution.getSolution()?.baseUri;
  // Without an open solution this is undefined, and the list below gets no entry for it.
  const solution = baseUri && quarrow.files.getLocalFilenameForUri(baseUri);
  // A root such as "/" has nothing behind its last separator, so the whole path serves as its
  // label.
  const getName = (path: string) => splitPath(path, path).name || path;
  const places: Place[] = [
    { path: home, icon: 'far fa-home-alt', label: 'Home' },
    ...(solution ? [{ path: solution, icon: 'far fa-files', label: getName(solution) }] : []),
    ...recentFolders
      .filter((path) => path !== home && path !== solution)
      .map((path) => ({ path, icon: 'far fa-history', label: getName(path) })),
  ];
  return (
    <nav className="file-dialog__places" aria-label="Folders">
      {places.map(({ path, icon, label }) => (
        <button
          key={path}
          type="button"
          className={path === folder ? 'file-dialog__place file-dialog__place--open' : 'file-dialog__place'}
          title={path}
          onClick={() => openFolder(path)}
        >
          <i className={icon} />
          <span className="file-dialog__place-label">{label}</span>
        </button>
      ))}
    </nav>
  );
}
