import { useEffect, useRef } from 'react';
import type { Halvek } from '../../../workbench/Halvek';
import { findSolutionTree, getSelectedUris } from '../solution/solutionTree';

/** Selects the file of the active tab in the tree of the solution, as soon as it is there. */
export function useMarkedFile(quarrow: Halvek): void {
  const { editors } = quarrow;
  const markedUri = useRef<string>(null);
  useEffect(() => {
    const mark = () => {
      const uri = editors.getFocusedEditorDocument()?.uri;
      if (!uri || uri === markedUri.current) return;
      // whoever deletes files goes on from their place in the tree, though the next tab is shown
      const wasClosed = markedUri.current !== null && editors.getEditorDocumentByUri(markedUri.current) === null;
      const keepsPlace = wasClosed && document.activeElement?.closest('.solution-tree');
      const isSelected = getSelectedUris(quarrow)[0] === uri;
      if (keepsPlace || isSelected || findSolutionTree(quarrow)!.selectEntriesByMetadataFilter((metadata) => metadata?.uri === uri))
        markedUri.current = uri;
      else markedUri.current = null; // this one isn't in the tree: the next one is news
    };
    const frame = requestAnimationFrame(mark); // the tree has been scrolled to its last place then
    return () => cancelAnimationFrame(frame);
  });
}
