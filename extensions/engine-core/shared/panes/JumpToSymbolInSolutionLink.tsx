import { useEffect, useState } from 'react';
import type { SymbolRecord } from '../../../../contract/search';
import type { Halvek } from '../../../../workbench/Halvek';
import { CommandLink } from './fields';

interface Props {
  quarrow: Halvek;
  definitionId: string;
  /** Without it the link leads to the definition itself. */
  elementId?: string;
}

/** Shown once the element is found in a diagram of the open solution. */
export function JumpToSymbolInSolutionLink({ quarrow, definitionId, elementId }: Props) {
  const [symbols, setSymbols] = useState<SymbolRecord[]>([]);
  const { editors, symbolIndex } = quarrow;
  const id = elementId ?? definitionId;
  useEffect(() => {
    let isCurrent = true;
    const search = async () => {
      const found = await symbolIndex.getAll(elementId ? { definitionId, id } : { id });
      if (isCurrent) setSymbols(found);
    };
    void search();
    const subscription = symbolIndex.on('EVENT_SYMBOL_INDEX_UPDATED', () => void search());
    return () => {
      isCurrent = false;
      subscription.dispose();
    };
  }, [symbolIndex, definitionId, elementId, id]);
  const symbol = symbols.find(({ uri }) => editors.getEditorDocumentByUri(uri)) ?? symbols[0]; // of copies the user means the open one
  if (symbol?.id !== id) return null; // still that of the element selected before
  return (
    <CommandLink quarrow={quarrow} command="std.editor.gotoSymbolInDocument" args={[symbol.uri, symbol.id]}>
      Jump to Element in Solution
    </CommandLink>
  );
}
