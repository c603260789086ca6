/*
 * Looks up an element in the symbol index by definition and element ID, and offers a link to it if
 * found. The search runs on mount, when the IDs change, and after each index update.
 */
import { useEffect, useState } from 'react';
import type { SymbolRecord } from '../../../../contract/search';
import type { Halvek } from '../../../../workbench/Halvek';
import { CommandLink } from './fields';

interface Props {
  quarrow: Halvek;
  definitionId: string;
  elementId: string;
}

/** Shown once the element is found in a diagram of the open solution. */
export function JumpToElementInSolutionLink({ quarrow, definitionId, elementId }: Props) {
  const [symbol, setSymbol] = useState<SymbolRecord | null>(null);
  const { symbolIndex } = quarrow;
  useEffect(() => {
    // Belongs to one run of the effect, so a slow search for earlier IDs cannot overwrite the
    // result of a newer one.
    let isCurrent = true;
    const search = async () => {
      // An empty result becomes null, which also removes the link when an update drops the
      // element.
      const [found = null] = await symbolIndex.getAll({ definitionId, id: elementId });
      if (isCurrent) setSymbol(found);
    };
    void search();
    const subscription = symbolIndex.on('EVENT_SYMBOL_INDEX_UPDATED', () => void search());
    return () => {
      isCurrent = false;
      subscription.dispose();
    };
  }, [symbolIndex, definitionId, elementId]);
  if (symbol?.id !== elementId) return null; // still that of the element selected before
  return (
    <CommandLink quarrow={quarrow} command="std.editor.gotoSymbolInDocument" args={[symbol.uri, symbol.id]}>
      Jump to Element in Solution
    </CommandLink>
  );
}
