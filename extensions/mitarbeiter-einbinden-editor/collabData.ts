import type { CanvasContent } from '../makigami-editor/shared/CanvasType';
import { readRecord } from '../makigami-editor/shared/readRecord';

/** The ticks of each phase, in the order of its items. */
export interface Checklist {
  phase1: boolean[];
  phase2: boolean[];
  phase3: boolean[];
  phase4: boolean[];
}

export interface CollabData extends CanvasContent {
  checklist: Checklist;
  /** Markdown. */
  notes: string;
  /** The number of the open method card. */
  expandedMethod: number | null;
}

export function getDefaultData(): CollabData {
  const open = (count: number) => Array<boolean>(count).fill(false);
  return {
    version: 1,
    checklist: { phase1: open(5), phase2: open(5), phase3: open(5), phase4: open(6) },
    notes: '',
    expandedMethod: null,
  };
}

export function readFile(file: Record<string, unknown>): CollabData {
  const { checklist, notes } = getDefaultData();
  return { ...(readRecord(file, { notes }) as CollabData), checklist: readRecord(file.checklist, checklist) };
}
