/*
 * Defines the data of a pilot canvas, creates it for a new document and reads it from a file. The
 * blank entries in newEntries are the source of the list names, the entry types and the defaults,
 * so a field added there reaches all three.
 */
import type { CanvasContent } from '../makigami-editor/shared/CanvasType';
import { formatDate } from '../makigami-editor/shared/formatDateTime';
import { readList, readRecord } from '../makigami-editor/shared/readRecord';

/** What a new entry of each list holds besides its id. */
export const newEntries = {
  kpis: { name: '', istWert: '', sollWert: '', notiz: '', messmethode: '' },
  milestones: { woche: '', phase: '', aktivitaeten: '', verantwortlich: '', notiz: '' },
  risks: { risiko: '', gegenmassnahme: '', notiz: '' },
  erfolgskriterien: { text: '', checked: false },
};

export type ListName = keyof typeof newEntries;
/**
 * The fields are inferred from the blank entry, so a milestone has woche and phase as strings and
 * a criterion has checked as a boolean.
 */
export type Entry<Name extends ListName> = { id: string } & (typeof newEntries)[Name];
export type Lists = { [Name in ListName]: Entry<Name>[] };

export interface Texts {
  prozessName: string;
  kurzbeschreibung: string;
  pilotgruppe: string;
  keyUser: string;
  sponsor: string;
  itKontakt: string;
  weitere: string;
  /** Both dates as year-month-day, or empty. */
  startDatum: string;
  goLiveDatum: string;
  erstelltAm: string;
  team: string;
}

export type PilotData = CanvasContent & Texts & Lists;

export function getDefaultData(): PilotData {
  return {
    version: 1,
    prozessName: '',
    kurzbeschreibung: '',
    pilotgruppe: '',
    keyUser: '',
    sponsor: '',
    itKontakt: '',
    weitere: '',
    kpis: createEntries('kpis', [{ name: 'Bearbeitungszeit' }, { name: 'Fehlerquote' }, { name: 'Durchlaufzeit' }]),
    milestones: createEntries('milestones', [
      { woche: '1', phase: 'Vorbereitung' },
      { woche: '2', phase: 'Entwicklung' },
      { woche: '3', phase: 'Test' },
      { woche: '4', phase: 'Go-Live' },
    ]),
    risks: createEntries('risks', [{}, {}]),
    erfolgskriterien: createEntries('erfolgskriterien', [
      { text: 'KPI-Ziele erreicht (mind. 80%)' },
      { text: 'Prozessgruppe positives Feedback gibt' },
      { text: 'Keine kritischen Fehler auftreten' },
      { text: 'Rollout-Empfehlung moeglich' },
    ]),
    startDatum: '',
    goLiveDatum: '',
    erstelltAm: formatDate(new Date()),
    team: '',
  };
}

/**
 * Uses the default data as a template for the texts, but not its sample lists: each list is read
 * from the file against a blank entry. The creation date is blanked in the template, or today's
 * date would be offered as that of an older file.
 */
export function readFile(file: Record<string, unknown>): PilotData {
  const { version: _, kpis, milestones, risks, erfolgskriterien, ...texts } = getDefaultData();
  const read = <Name extends ListName>(name: Name) => readList(file[name], { id: '', ...newEntries[name] }) as Entry<Name>[];
  return {
    ...(readRecord(file, { ...texts, erstelltAm: '' }) as PilotData),
    kpis: read('kpis'),
    milestones: read('milestones'),
    risks: read('risks'),
    erfolgskriterien: read('erfolgskriterien'),
  };
}

/**
 * Numbers the entries from 1 and lays the given fields over the blank ones, so their order in the
 * spread matters. The first KPI becomes id '1' with name 'Bearbeitungszeit' and empty other texts;
 * an empty object, as for the risks, yields a blank entry with an id.
 */
function createEntries<Name extends ListName>(name: Name, entries: Partial<(typeof newEntries)[Name]>[]): Entry<Name>[] {
  return entries.map((entry, index) => ({ id: String(index + 1), ...newEntries[name], ...entry }));
}
