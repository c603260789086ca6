/*
 * Holds the properties, the rated fields and the priority classes, along with the functions that
 * edit a canvas. An edit returns a new canvas and leaves the given one untouched. When a rating
 * changes, `updateProcess` has both sums and their difference computed again, and that difference
 * is what `getPriorityClass` later turns into a label and colour.
 */
import { type Brainstorming, newProcess, type Process } from './processes';

interface Property {
  /**
   * The union of six exact keys lets `process[key]` be typed as a boolean.
   */
  key: `eigenschaft${1 | 2 | 3 | 4 | 5 | 6}`;
  short: string;
  label: string;
  /** Where the markdown spells it another way. */
  markdownLabel?: string;
  description: string;
  csvColumn: string;
}

/**
 * The order sets the order of the columns in both exports. The markdown table has E1 to E6 typed
 * into its heading, so a new or moved entry must be matched there.
 */
export const properties: Property[] = [
  {
    key: 'eigenschaft1',
    short: 'E1',
    label: 'Doppelte Dateneingaben',
    description: 'Gleiche Daten werden mehrfach in verschiedene Systeme eingegeben',
    csvColumn: 'Doppelte Eingaben',
  },
  {
    key: 'eigenschaft2',
    short: 'E2',
    label: 'Doppelte Datenhaltung',
    description: 'Dieselben Informationen werden an mehreren Orten gespeichert',
    csvColumn: 'Doppelte Haltung',
  },
  {
    key: 'eigenschaft3',
    short: 'E3',
    label: 'Manuelles Uebertragen',
    markdownLabel: 'Manuelles Übertragen',
    description: 'Daten werden manuell von einem System in ein anderes kopiert',
    csvColumn: 'Manuelles Uebertragen',
  },
  {
    key: 'eigenschaft4',
    short: 'E4',
    label: 'Manuelle Prozesse',
    description: 'Arbeitsschritte werden komplett händisch durchgeführt',
    csvColumn: 'Manuell',
  },
  {
    key: 'eigenschaft5',
    short: 'E5',
    label: 'Viele Schnittstellen',
    description: 'Der Prozess involviert viele verschiedene Systeme',
    csvColumn: 'Schnittstellen',
  },
  {
    key: 'eigenschaft6',
    short: 'E6',
    label: 'Unklare Verantwortungen',
    description: 'Zuständigkeiten sind nicht klar definiert',
    csvColumn: 'Unklare Verantw.',
  },
];

/**
 * `as const` keeps the exact names, so `process[key]` is typed as a number when summing.
 */
export const NUTZEN_FIELDS = ['nutzenZeit', 'nutzenKosten', 'nutzenFehler', 'nutzenZufriedenheit'] as const;
export const AUFWAND_FIELDS = ['aufwandSysteme', 'aufwandTeams', 'aufwandKomplexitaet'] as const;
/**
 * Widened to plain strings because `includes` is asked about arbitrary keys from `Object.keys`.
 */
const scoreFields: readonly string[] = [...NUTZEN_FIELDS, ...AUFWAND_FIELDS];

interface PriorityClass {
  minimum: number;
  label: string;
  color: 'green' | 'orange' | 'red' | 'yellow';
  /** Of its line in the markdown. */
  summary: string;
}

/** The first whose minimum is reached. */
export const priorityClasses: PriorityClass[] = [
  { minimum: 10, label: 'Quick Win', color: 'green', summary: '🚀 Quick Wins' },
  { minimum: 5, label: 'Gut', color: 'yellow', summary: '✅ Gut' },
  { minimum: 0, label: 'Mittel', color: 'orange', summary: '⚖\uFE0F Mittel' },
  { minimum: -Infinity, label: 'Niedrig', color: 'red', summary: '⬇\uFE0F Niedrig' },
];

/**
 * Relies on the classes standing in order of falling minimum: 12 gives "Quick Win", 7 "Gut", 0
 * "Mittel" and -3 "Niedrig". The last minimum, -Infinity, is reached by every number except NaN,
 * which is what the assertion rests on.
 */
export const getPriorityClass = (priority: number): PriorityClass => priorityClasses.find(({ minimum }) => priority >= minimum)!;

export function addProcess(canvas: Brainstorming): Brainstorming {
  // One above the highest id: 1 and 4 give 5. The extra 0 makes an empty list start at 1, since
  // `Math.max()` without arguments is -Infinity.
  const id = Math.max(0, ...canvas.processes.map((process) => process.id)) + 1;
  return { ...canvas, processes: [...canvas.processes, { ...newProcess, id }] };
}

export function deleteProcess(canvas: Brainstorming, processId: number): Brainstorming {
  return { ...canvas, processes: canvas.processes.filter(({ id }) => id !== processId) };
}

/** The stored sums change only with a rating. */
export function updateProcess(canvas: Brainstorming, processId: number, change: Partial<Process>): Brainstorming {
  // The presence of a rating key decides, not whether its value differs. Renaming a process
  // therefore leaves its stored sums alone.
  const isRating = Object.keys(change).some((key) => scoreFields.includes(key));
  // The change is merged before summing, so the sums already include the new rating.
  const update = (process: Process) => (isRating ? addScores({ ...process, ...change }) : { ...process, ...change });
  return { ...canvas, processes: canvas.processes.map((process) => (process.id === processId ? update(process) : process)) };
}

/** The whole number at the start of what was typed, from 0 to 5. */
export function readScore(text: string): number {
  // Empty or non-numeric text parses to NaN and becomes 0. "7" gives 5, "-2" gives 0 and "3,5"
  // gives 3.
  return Math.min(5, Math.max(0, Number.parseInt(text, 10) || 0));
}

/**
 * Unrated fields count as 0, so efforts of 8 without any benefit give a priority of -8.
 */
function addScores(process: Process): Process {
  const nutzenScore = NUTZEN_FIELDS.reduce((sum, key) => sum + process[key], 0);
  const aufwandScore = AUFWAND_FIELDS.reduce((sum, key) => sum + process[key], 0);
  return { ...process, nutzenScore, aufwandScore, prioritaet: nutzenScore - aufwandScore };
}
