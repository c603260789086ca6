/*
 * Writes the process canvas as CSV for spreadsheets and as Markdown for reading. Both take their
 * rows from the same small helpers, so the order of columns is set once for KPIs, milestones,
 * risks and roles. The headings stand apart in each export and have to be kept in step with those
 * helpers. Nothing here changes the data.
 */
import { writeCsv, writeTableRow } from '../makigami-editor/shared/exportText';
import type { PilotData, Texts } from './pilotData';
import { countCheckedCriteria, getDaysUntilGoLive, getProgress } from './progress';

/**
 * The labels match those of the dashboard, where the team is missing because it is edited in the
 * footer of the canvas.
 */
const roles: [role: string, key: keyof Texts][] = [
  ['Prozessbeteiligte', 'pilotgruppe'],
  ['Prozess-Eigentümer', 'keyUser'],
  ['Champion(s)', 'sponsor'],
  ['Projektunterstützer', 'itKontakt'],
  ['Notizen', 'weitere'],
  ['Team', 'team'],
];

/**
 * One sheet for everything: each section has a title row, some a row of column names, and an empty
 * row sets it off from the next. Rows therefore differ in length. Empty values stay empty, without
 * the substitutes of the Markdown.
 */
export function generateCsv(data: PilotData): string {
  return writeCsv([
    ['PROZESS-CANVAS EXPORT'],
    [],
    ['PROZESS & ZIELE'],
    ['Prozess-Name', data.prozessName],
    ['Kurzbeschreibung', data.kurzbeschreibung],
    ['Start-Datum', data.startDatum],
    ['Go-Live-Datum', data.goLiveDatum],
    [],
    ['TEAM & STAKEHOLDER'],
    ...roles.map(([role, key]) => [role, data[key]]),
    [],
    ['KPIs'],
    ['Name', 'IST-Wert', 'SOLL-Wert', 'Messmethode', 'Notiz'],
    ...getKpiRows(data),
    [],
    ['MEILENSTEINE'],
    ['Meilenstein', 'Phase', 'Aktivitaeten', 'Verantwortlich', 'Notiz'],
    ...data.milestones.map(({ woche, ...milestone }) => [woche, ...getMilestoneCells(milestone)]),
    [],
    ['RISIKEN'],
    ['Risiko', 'Gegenmassnahme', 'Notiz'],
    ...getRiskRows(data),
    [],
    ['ERFOLGSKRITERIEN'],
    ['Kriterium', 'Erfuellt'],
    ...data.erfolgskriterien.map(({ text, checked }) => [text, checked ? 'Ja' : 'Nein']),
  ]);
}

/**
 * Every section is written even when it has no content, with a substitute text in place of the
 * missing value or table.
 */
export function generateMarkdownExport(data: PilotData): string {
  const days = getDaysUntilGoLive(data);
  const status = [
    `- **Fortschritt Erfolgskriterien:** ${getProgress(data)}%`,
    ...(days === null ? [] : [`- **Tage bis Go-Live:** ${days}`]),
    `- **Start-Datum:** ${data.startDatum || 'Nicht festgelegt'}`,
    `- **Go-Live geplant:** ${data.goLiveDatum || 'Nicht festgelegt'}`,
  ];
  // The template strings run to the left edge because their line breaks and spaces go into the
  // output; indenting them would change the Markdown.
  const sections = [
    `# Prozess-Canvas: ${data.prozessName || 'Unbenannt'}\n\n## Status\n\n${status.join('\n')}`,
    `## Prozess & Ziele

**Prozess-Name:** ${data.prozessName || '-'}

**Kurzbeschreibung:**
${data.kurzbeschreibung || '*Keine Beschreibung*'}`,
    `## Team & Stakeholder

| Rolle | Person/Gruppe |
|-------|---------------|
${roles.map(([role, key]) => writeTableRow([role, data[key]])).join('\n')}`,
    `## KPIs - Messbare Ziele

*KPIs (Key Performance Indicators) definieren messbare Ziele für den Prozess. Sie helfen dabei, den Erfolg der Automatisierung objektiv zu bewerten.*

${writeTable(
  '| KPI | IST-Wert | SOLL-Wert | Messmethode | Notiz |\n|-----|----------|-----------|-------------|-------|',
  getKpiRows(data),
  '*Noch keine KPIs definiert.*',
)}`,
    `## Timeline & Meilensteine

*Meilensteine strukturieren den Projektverlauf in überschaubare Phasen mit klaren Verantwortlichkeiten.*

${writeTable(
  '| Meilenstein | Phase | Aktivitäten | Verantwortlich | Notiz |\n|-------------|-------|-------------|----------------|-------|',
  data.milestones.map(({ woche, ...milestone }) => [`M${woche}`, ...getMilestoneCells(milestone)]),
  '*Noch keine Meilensteine definiert.*',
)}`,
    `## Risiken & Gegenmaßnahmen

*Risiken frühzeitig zu identifizieren und Gegenmaßnahmen zu planen, erhöht die Erfolgswahrscheinlichkeit des Projekts deutlich.*

${writeTable(
  '| Risiko | Gegenmaßnahme | Notiz |\n|--------|---------------|-------|',
  getRiskRows(data),
  '*Noch keine Risiken identifiziert.*',
)}`,
    `## Erfolgskriterien

*Der Prozess gilt als erfolgreich, wenn folgende Kriterien erfüllt sind:*

${describeCriteria(data)}`,
    `*Letzte Änderung: ${data.letzteAenderung || data.erstelltAm}*`,
  ];
  // The blank lines around the rule are needed: dashes right below a line of text would turn that
  // text into a heading.
  return `${sections.join('\n\n---\n\n')}\n`;
}

/**
 * Names each column, so the id stays out and the order does not depend on the stored object.
 */
const getKpiRows = ({ kpis }: PilotData): string[][] =>
  kpis.map(({ name, istWert, sollWert, messmethode, notiz }) => [name, istWert, sollWert, messmethode, notiz]);

/**
 * Three cells, in the order of the headings for risk, countermeasure and note.
 */
const getRiskRows = ({ risks }: PilotData): string[][] => risks.map(({ risiko, gegenmassnahme, notiz }) => [risiko, gegenmassnahme, notiz]);

type Milestone = PilotData['milestones'][number];
/**
 * Comes without the number, as the exports write it differently: the third milestone is 3 in the
 * CSV and M3 in the Markdown. Each puts its own form in front of these four cells.
 */
const getMilestoneCells = ({ phase, aktivitaeten, verantwortlich, notiz }: Omit<Milestone, 'woche'>): string[] => [
  phase,
  aktivitaeten,
  verantwortlich,
  notiz,
];

/**
 * The head brings two lines, the column names and the dashes that make it a table. Without rows
 * the text replaces the head too, so no empty table appears.
 */
const writeTable = (head: string, rows: string[][], textWithoutRows: string): string =>
  rows.length ? `${head}\n${rows.map(writeTableRow).join('\n')}` : textWithoutRows;

/**
 * Writes the criteria as a task list with a summary below. With two of three fulfilled, the
 * summary begins with 2/3. An empty list ends early and gets no summary.
 */
function describeCriteria(data: PilotData): string {
  const { erfolgskriterien } = data;
  if (erfolgskriterien.length === 0) return '*Noch keine Erfolgskriterien definiert.*';
  const lines = erfolgskriterien.map(({ text, checked }) => `- [${checked ? 'x' : ' '}] ${text || 'Kriterium definieren...'}`);
  const count = `${countCheckedCriteria(data)}/${erfolgskriterien.length}`;
  return `${lines.join('\n')}\n\n**Status:** ${count} Kriterien erfüllt (${getProgress(data)}%)`;
}
