import { matchesAnyGlob } from '../../base/matchGlobs';
import { getPathWithin } from '../files/getPathWithin';

/** The folder that a window works on. */
export interface Solution {
  type: 'solution';
  /** New each time the folder is opened. */
  id: string;
  name: string;
  baseUri: string;
  projects: Project[];
  showHiddenFiles: boolean;
}

export interface Project {
  type: 'project';
  id: string;
  name: string;
  baseUri: string;
  /** Globs for the path below `baseUri`. None included means every file. */
  files: { included: string[]; excluded: string[] };
}

export function isIncludedInSolution(solution: Solution | null, uri: string): boolean {
  return (solution?.projects ?? []).some((project) => {
    if (!getPathWithin(project.baseUri, uri)) return false;
    const { isIncluded, isExcluded } = matchProject(project, uri);
    return isIncluded && !isExcluded;
  });
}

/** For anything below the project's folder. */
export function matchProject({ baseUri, files }: Project, uri: string): { isIncluded: boolean; isExcluded: boolean } {
  const relativePath = getPathWithin(baseUri, uri)!.replaceAll('\\', '/');
  return {
    isIncluded: files.included.length === 0 || matchesAnyGlob(files.included, relativePath),
    isExcluded: isExcluded(files.excluded, relativePath),
  };
}

/** What lies in an excluded folder is excluded with it. */
function isExcluded(globs: string[], relativePath: string): boolean {
  if (matchesAnyGlob(globs, relativePath)) return true;
  const separator = relativePath.lastIndexOf('/');
  return separator > 0 && isExcluded(globs, relativePath.slice(0, separator));
}
