/*
 * Turns a list of processes into two texts, a CSV table and a markdown document. Both take their
 * six property cells from the shared property list and the class label from the stored priority,
 * while the scores are written as stored and not summed again. The CSV keeps the given order; the
 * markdown sorts by falling priority and adds a summary by class. The list passed in is left
 * unchanged.
 */
import { writeCsv, writeTableRow } from '../makigami-editor/shared/exportText';
import type { Process } from './processes';
import { getPriorityClass, priorityClasses, properties } from './ratings';
import { getSortedProcesses } from './sortProcesses';

/**
 * Headings and cells match by position alone, so a column added to one list needs its partner at
 * the same place in the other. With no processes the heading row is still written.
 */
export function generateCsv(processes: Process[]): string {
  const columns = [
    'Prozessname',
    ...properties.map(({ csvColumn }) => csvColumn),
    'Teams',
    'Zeit/Woche',
    'Kosten/Monat',
    'Nutzen',
    'Aufwand',
    'Score',
    'Prioritaet',
  ];
  const rows = processes.map((process) => [
    process.name,
    ...properties.map(({ key }) => (process[key] ? 'Ja' : 'Nein')),
    process.teams,
    process.zeitProWoche,
    process.kostenProMonat,
    process.nutzenScore,
    process.aufwandScore,
    process.prioritaet,
    getPriorityClass(process.prioritaet).label,
  ]);
  return writeCsv([columns, ...rows]);
}

export function generateMarkdownExport(processes: Process[]): string {
  return `${introduction}\n## Erfasste Prozesse (${processes.length})\n\n${describeProcesses(processes)}`;
}

/**
 * Built once when the module loads; the function above may use it because it runs later.
 * `markdownLabel` falls back to `label` when absent, so E3 reads "Manuelles Übertragen" and E1
 * keeps its label. The thresholds are typed text and must follow `priorityClasses` by hand.
 */
const introduction = `# Brainstorming-Formular: Prozessanalyse

## Die 6 Eigenheiten für Automatisierungskandidaten

| Kürzel | Eigenschaft | Beschreibung |
|--------|-------------|-------------|
${properties.map(({ short, label, markdownLabel = label, description }) => writeTableRow([short, markdownLabel, description])).join('\n')}

**Faustregel:** 3+ Eigenheiten = Automatisierungskandidat | 2 Eigenheiten = Prüfen lohnt sich | 1 Eigenheit = Eher nicht automatisieren

---

## Bewertungssystem

### Nutzen-Bewertung (max. 20 Punkte)

| Dimension | Punkte | Beschreibung |
|-----------|--------|-------------|
| Zeit eingespart | 1-5 | 1=<1h/Woche, 3=5-10h, 5=>20h |
| Kosten reduziert | 1-5 | 1=<100€/Monat, 3=500-1000€, 5=>2000€ |
| Fehlerreduktion | 1-5 | 1=minimal, 3=50% weniger, 5=fast fehlerfrei |
| Mitarbeiterzufriedenheit | 1-5 | 1=kaum spürbar, 3=deutlich, 5="endlich!" |

### Aufwand-Bewertung (max. 15 Punkte)

| Dimension | Punkte | Beschreibung |
|-----------|--------|-------------|
| Anzahl Systeme | 1-5 | 1=1-2 Systeme, 3=3-4, 5=5+ |
| Anzahl Teams | 1-5 | 1=1 Team, 3=2-3, 5=4+ |
| Komplexität | 1-5 | 1=einfach/linear, 3=Entscheidungen, 5=hochkomplex |

**Score = Nutzen - Aufwand** → >=10: Quick Win | 5-9: Gut | 0-4: Mittel | <0: Niedrig

---
`;

function describeProcesses(processes: Process[]): string {
  if (processes.length === 0) return '*Noch keine Prozesse erfasst.*\n';
  // Table and summary share this order, so the names within a class also run from high to low
  // priority. Equal priorities keep their order in the list.
  const sorted = getSortedProcesses(processes, { field: 'prioritaet', direction: 'desc' });
  const rows = sorted.map((process) =>
    writeTableRow([
      process.name,
      ...properties.map(({ key }) => (process[key] ? '✓' : '✗')),
      process.teams,
      process.zeitProWoche,
      process.kostenProMonat,
      `${process.nutzenScore}/20`,
      `${process.aufwandScore}/15`,
      process.prioritaet,
      getPriorityClass(process.prioritaet).label,
    ]),
  );
  // The comparison by identity works because `getPriorityClass` returns entries of this same
  // array. Priorities 12, 7 and 6 give a line for one Quick Win and one for two "Gut"; classes
  // without names return [] and vanish.
  const summary = priorityClasses.flatMap((priorityClass) => {
    const names = sorted.filter(({ prioritaet }) => getPriorityClass(prioritaet) === priorityClass).map(({ name }) => name || 'Unbenannt');
    return names.length ? `**${priorityClass.summary} (${names.length}):** ${names.join(', ')}\n\n` : [];
  });
  // These 14 headings are typed by hand and must agree with the cells above in number and order.
  return `| Prozessname | E1 | E2 | E3 | E4 | E5 | E6 | Teams | Zeit/Woche | Kosten/Monat | Nutzen | Aufwand | Score | Priorität |
|-------------|----|----|----|----|----|----|-------|------------|--------------|--------|---------|-------|----------|
${rows.join('\n')}

### Zusammenfassung nach Priorität

${summary.join('')}`;
}
