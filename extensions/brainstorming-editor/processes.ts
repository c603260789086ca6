/*
 * Defines what a process and its canvas hold, supplies the content of a new document and rebuilds
 * a canvas from a file. The blank process is both the source of the type and the template for
 * reading stored ones.
 */
import type { CanvasContent } from '../makigami-editor/shared/CanvasType';
import { readList } from '../makigami-editor/shared/readRecord';

/** A candidate for automation. Benefits and efforts are rated from 0 to 5, 0 is not rated. */
export const newProcess = {
  id: 1,
  name: '',
  eigenschaft1: false,
  eigenschaft2: false,
  eigenschaft3: false,
  eigenschaft4: false,
  eigenschaft5: false,
  eigenschaft6: false,
  teams: '',
  zeitProWoche: '',
  kostenProMonat: '',
  nutzenZeit: 0,
  nutzenKosten: 0,
  nutzenFehler: 0,
  nutzenZufriedenheit: 0,
  aufwandSysteme: 0,
  aufwandTeams: 0,
  aufwandKomplexitaet: 0,
  nutzenScore: 0,
  aufwandScore: 0,
  prioritaet: 0,
};

export type Process = typeof newProcess;

export interface Brainstorming extends CanvasContent {
  processes: Process[];
}

export function getDefaultData(): Brainstorming {
  // The three sums are typed by hand, as nothing computes them here: 5+5+5+5 = 20, 3+2+3 = 8 and
  // 20 - 8 = 12.
  const example: Process = {
    id: 1,
    name: 'Ticket-Support (Beispiel)',
    eigenschaft1: true,
    eigenschaft2: true,
    eigenschaft3: true,
    eigenschaft4: true,
    eigenschaft5: true,
    eigenschaft6: true,
    teams: 'Produktentwicklung',
    zeitProWoche: '20-30h',
    kostenProMonat: '~8000€',
    nutzenZeit: 5,
    nutzenKosten: 5,
    nutzenFehler: 5,
    nutzenZufriedenheit: 5,
    aufwandSysteme: 3,
    aufwandTeams: 2,
    aufwandKomplexitaet: 3,
    nutzenScore: 20,
    aufwandScore: 8,
    prioritaet: 12,
  };
  return { version: 1, processes: [example] };
}

export function readFile(file: Record<string, unknown>): Brainstorming {
  // The defaults go first so that a file without `processes` still has a list, and these two keys
  // stay in front. Further keys of the file are kept.
  const ordered = { version: 1, processes: [], ...file };
  return { ...ordered, version: 1, processes: readList(ordered.processes, newProcess) };
}
