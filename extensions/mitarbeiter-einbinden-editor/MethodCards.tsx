/*
 * Shows four ways of involving staff as numbered cards that fold open on a click. The texts and
 * their layout are built once, when the module loads, and MethodCards only decides which of them
 * is on the page. It keeps no state: the open number comes in as a prop, and a click hands a
 * number back to the caller, whose next render opens that card. Box and Formats lay out the two
 * kinds of content.
 */
import type { ReactNode } from 'react';
import { CanvasCard } from '../makigami-editor/shared/CanvasPage';

/**
 * The position decides the number of a card: the first entry is 1, the last one 4. Inserting an
 * entry in the middle shifts the numbers after it, so a remembered number would then open another
 * card. The titles serve as React keys and have to differ.
 */
const methods: [title: string, subtitle: string, content: ReactNode][] = [
  [
    'Kick-off Meeting',
    'Der erste Eindruck zählt!',
    <div key="1" className="canvas__columns">
      <Box
        title="Das sollte rein:"
        icon="far fa-check collab__good"
        items={[
          'Vision und Ziele des Projekts',
          'Ehrliche Antwort auf "Was bedeutet das für mich?"',
          'Zeitplan und nächste Schritte',
          'Raum für Fragen und Bedenken',
          'Feedback-Kanaele vorstellen',
        ]}
      />
      <Box
        title="Das vermeiden:"
        icon="far fa-times collab__bad"
        items={[
          'Technische Details ohne Kontext',
          'Versprechungen, die nicht gehalten werden',
          'Fragen abblocken oder ignorieren',
          '"Das wird schon" ohne Begründung',
          'Einseitige Präsentation ohne Dialog',
        ]}
      />
    </div>,
  ],
  [
    'Prozess-Workshops mit dem Team',
    'Mitarbeiter sind die wahren Prozess-Experten',
    <Formats
      key="2"
      title="Empfohlene Workshop-Formate:"
      formats={[
        [
          'Process Mapping:',
          'Den Ist-Zustand gemeinsam auf Notizzetteln oder am Whiteboard abbilden',
          '→ Empfehlung: Nutzung des Automatisierungstutorials und Tolvane Plattform zum erfolgreichen Umsetzen',
        ],
        ['Pain Point Session:', 'Was nervt am meisten, und wo geht Zeit verloren?'],
        ['Ideation Workshop:', 'Lösungsideen im Team sammeln'],
        ['Design Thinking Sprint:', 'Prototypen für Verbesserungen bauen'],
      ]}
    />,
  ],
  [
    'Prozess Champion benennen',
    'Botschafter im Team, der die Veränderung aktiv unterstützt',
    <div key="3" className="canvas__columns">
      <Box
        title="Ideales Profil:"
        items={['Respektiert im Team', 'Offen für Neues', 'Gute Kommunikationsfähigkeiten', 'Versteht beide Seiten']}
      />
      <Box
        title="Ihre Aufgaben:"
        items={[
          'Erste Ansprechpartner für Kollegen',
          'Feedback nach oben weitergeben',
          'Erfolge kommunizieren',
          'Ängste ernst nehmen & adressieren',
        ]}
      />
    </div>,
  ],
  [
    'Kontinuierliche Feedback-Mechanismen',
    'Ein regelmäßiger Feedback-Loop gibt Mitarbeitern eine Stimme',
    <Formats
      key="4"
      title="Bewährte Feedback-Formate:"
      formats={[
        ['Wöchentliche Check-ins (15 Min):', 'Was läuft gut, was nicht?'],
        ['Anonyme Umfragen:', 'Ehrliches Feedback ohne Hemmungen'],
        ['Feedback-Box:', 'Ideen jederzeit einwerfen, auf Papier oder digital'],
        ['Retrospektiven:', 'Nach jedem Meilenstein: Was lernen wir daraus?'],
        ['Slack/Teams-Kanal:', 'Schneller, informeller Austausch'],
      ]}
    />,
  ],
];

interface Props {
  /**
   * With null no card is open, and neither is one with a number outside the list, such as 0 or 5.
   */
  expandedMethod: number | null;
  /**
   * Gets the number of the clicked card, also when that card is open already, so closing it is up
   * to the caller.
   */
  setExpandedMethod(method: number): void;
}

/** One of them is open at a time. */
export function MethodCards({ expandedMethod, setExpandedMethod }: Props) {
  return (
    <CanvasCard title="Methoden & Werkzeuge zur Einbindung" icon="far fa-tools">
      {methods.map(([title, subtitle, content], index) => {
        // Counted from 1, as the badge shows it: index 0 becomes card 1.
        const number = index + 1;
        // With expandedMethod 2 this holds for index 1 alone. The content of the other cards is
        // then left out of the page, not just hidden.
        const isOpen = number === expandedMethod;
        return (
          <div key={title} className="collab__method">
            <button type="button" className="collab__method-header" aria-expanded={isOpen} onClick={() => setExpandedMethod(number)}>
              <span className="canvas__badge">{number}</span>
              <span>
                <strong>{title}</strong>
                <small>{subtitle}</small>
              </span>
              <i className="far fa-chevron-down" />
            </button>
            {isOpen && <div className="collab__method-content">{content}</div>}
          </div>
        );
      })}
    </CanvasCard>
  );
}

/**
 * A heading with a plain list below it. Without an icon the heading holds the title alone. Each
 * text is also the key of its list item, so no text may stand twice in one box.
 */
function Box({ title, icon, items }: { title: string; icon?: string; items: string[] }) {
  return (
    <section>
      <h3>
        {icon && <i className={icon} />}
        {title}
      </h3>
      <ul>
        {items.map((item) => (
          <li key={item}>{item}</li>
        ))}
      </ul>
    </section>
  );
}

/**
 * Like Box, but each entry has a name in bold, which is its key, and a description beside it. The
 * hint gets a paragraph of its own, and an entry without one shows none.
 */
function Formats({ title, formats }: { title: string; formats: [name: string, description: string, hint?: string][] }) {
  return (
    <section>
      <h3>{title}</h3>
      <ul>
        {formats.map(([name, description, hint]) => (
          <li key={name}>
            <strong>{name}</strong> {description}
            {hint && <p className="canvas__note">{hint}</p>}
          </li>
        ))}
      </ul>
    </section>
  );
}
