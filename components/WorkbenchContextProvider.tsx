import { createContext, type ReactNode, useContext } from 'react';
import type { Halvek } from '../workbench/Halvek';

const WorkbenchContext = createContext<Halvek | null>(null);

/** Hands the workbench object to what is drawn deep inside, such as the editors of a dialog. */
export function WorkbenchContextProvider({ value, children }: { value: Halvek; children: ReactNode }) {
  return <WorkbenchContext value={value}>{children}</WorkbenchContext>;
}

export function useWorkbenchContext(): Halvek {
  const quarrow = useContext(WorkbenchContext);
  if (!quarrow) throw new Error('This needs the workbench object: draw it inside a WorkbenchContextProvider.');
  return quarrow;
}
