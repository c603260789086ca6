/*
 * Holds the texts of the four checklist phases and works out ticks, progress and the Markdown
 * export from them. Texts and ticks are kept apart: the document stores bare lists of booleans,
 * and an item finds its tick by phase key and position. The functions read the document data they
 * get and never change it; toggleCheck answers with a copy.
 */
import { getPercent } from '../makigami-editor/shared/exportText';
import type { Checklist, CollabData } from './collabData';

interface Item {
  text: string;
  /** Where the markdown spells it another way. */
  markdownText?: string;
  /** Stands below the item. */
  recommendation?: string;
}

interface Phase {
  /**
   * Names the list in the document that holds the ticks of this phase.
   */
  key: keyof Checklist;
  /**
   * Begins with the number, as the export puts the word Phase before it.
   */
  title: string;
  items: Item[];
}

/**
 * The order of the items ties them to the stored ticks, so moving one gives it the tick of another
 * text. The number of items has to match the counts in getDefaultData, now 5, 5, 5 and 6.
 */
export const phases: Phase[] = [
  {
    key: 'phase1',
    title: '1: Vorbereitung (vor dem Projekt)',
    items: [
      {
        text: 'Stakeholder-Analyse durchführen: Wer ist betroffen? Wer hat Einfluss?',
        recommendation: '→ Empfehlung: Nutzung des Prozess-Brainstorming Formulars',
      },
      { text: 'Kernbotschaft formulieren: Warum automatisieren wir? Was ist der Nutzen?' },
      { text: 'Kommunikationsplan erstellen: Wer erfährt wann was?' },
      { text: 'Potenziellen Prozess Champion identifizieren' },
      { text: 'Führungskräfte briefen und als Unterstützer gewinnen' },
    ],
  },
  {
    key: 'phase2',
    title: '2: Kick-off & Transparenz',
    items: [
      { text: 'Kick-off Meeting organisieren mit allen Betroffenen' },
      { text: 'Projekt transparent vorstellen: Ziele, Zeitplan, Erwartungen' },
      { text: 'Ängste und Bedenken aktiv ansprechen und dokumentieren' },
      { text: 'Feedback-Kanaele einrichten und kommunizieren', markdownText: 'Feedback-Kanäle einrichten und kommunizieren' },
      { text: 'FAQ-Dokument erstellen und teilen' },
    ],
  },
  {
    key: 'phase3',
    title: '3: Aktive Einbindung',
    items: [
      { text: 'Prozess-Workshops durchführen mit dem Team' },
      { text: 'Mitarbeiter als Prozess-Experten einbeziehen' },
      { text: 'Verbesserungsvorschlaege sammeln und bewerten', markdownText: 'Verbesserungsvorschläge sammeln und bewerten' },
      { text: 'Prozess Champion offiziell benennen und schulen' },
      { text: 'Quick Wins identifizieren und umsetzen' },
    ],
  },
  {
    key: 'phase4',
    title: '4: Kontinuierliche Begleitung',
    items: [
      { text: 'Regelmäßige Updates kommunizieren' },
      { text: 'Feedback aktiv einholen und darauf reagieren' },
      { text: 'Erfolge feiern und sichtbar machen' },
      { text: 'Widerstände ernst nehmen und adressieren' },
      { text: 'Schulungen und Support bereitstellen' },
      {
        text: 'Lessons Learned dokumentieren für nächste Projekte',
        recommendation: '→ Empfehlung: Nutzung des Prozess Canvas zum Messen der "Prozess Umsetzung"',
      },
    ],
  },
];

/** An item for which the file has no place stays as it is. */
export function toggleCheck(data: CollabData, phase: keyof Checklist, index: number): CollabData {
  // Flips one place and copies the rest: [false, true] with index 1 becomes [false, false].
  const ticks = data.checklist[phase].map((isTicked, other) => (other === index ? !isTicked : isTicked));
  return { ...data, checklist: { ...data.checklist, [phase]: ticks } };
}

/** Counts everything that the file holds, also what has no item. */
export function getCheckedCount({ checklist }: CollabData): { checked: number; total: number } {
  // Something other than a list is left out first, as flat would keep it as one more place and
  // raise the total.
  const ticks = Object.values(checklist).filter(Array.isArray).flat();
  // Only a real true counts, the same test as in the export. A new document has 21 places, so
  // seven ticks give 7 of 21.
  return { checked: ticks.filter((isTicked) => isTicked === true).length, total: ticks.length };
}

export function getProgress(data: CollabData): number {
  const { checked, total } = getCheckedCount(data);
  return getPercent(checked, total);
}

export function generateMarkdownExport(data: CollabData): string {
  const sections = phases.map(({ key, title, items }) => {
    const lines = items.map(
      ({ text, markdownText = text }, index) => `- [${data.checklist[key][index] === true ? 'x' : ' '}] ${markdownText}\n`,
    );
    // Each line ends with its own line break, so joining the sections with one more leaves a blank
    // line between them.
    return `## Phase ${title}\n\n${lines.join('')}`;
  });
  // Notes of nothing but white space get no heading. Others are written as they are, with the
  // white space around them.
  const notes = data.notes.trim() ? `\n## Meine Notizen & nächste Schritte\n\n${data.notes}` : '';
  return `# Mitarbeiter einbinden - Checkliste\n\n**Fortschritt:** ${getProgress(data)}%\n\n${sections.join('\n')}${notes}`;
}
