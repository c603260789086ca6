/*
 * Supplies the fixed advice around the checklist: levels and phases of involvement, answers to
 * resistance, golden rules and sources. The texts stand in lists at module level, and components
 * without props turn them into cards, so nothing here depends on the document or changes with it.
 * A new text needs only a new entry in its list. The entries' own texts serve as React keys and
 * must differ within a list.
 */
import { CanvasCard } from '../makigami-editor/shared/CanvasPage';

/**
 * The icon holds the class names for the i element, the title doubles as the key.
 */
type Topic = [icon: string, title: string, text: string];

/**
 * Shown in this order, from merely being told to taking part.
 */
const levels: Topic[] = [
  [
    'far fa-bullhorn',
    'INFORMATION',
    'Mitarbeiter werden offen über die Veränderungen informiert und verstehen, was automatisiert wird und warum.',
  ],
  [
    'far fa-comments',
    'KONSULTATION',
    'Mitarbeiter werden nach ihrer Meinung gefragt, und ihr Feedback und ihre Erfahrung fließen in Entscheidungen ein.',
  ],
  ['far fa-hands-helping', 'PARTIZIPATION', 'Mitarbeiter gestalten die Veränderung aktiv mit und treiben sie gemeinsam voran.'],
];
/**
 * A rougher division than the four phases of the checklist, and not linked to it: these three are
 * only read, never ticked.
 */
const phases: Topic[] = [
  ['far fa-seedling', 'VORBEREITUNG', 'Stakeholder identifizieren, Kommunikation planen und Führungskräfte als Unterstützer gewinnen.'],
  [
    'far fa-rocket',
    'KICK-OFF & UMSETZUNG',
    'Offen informieren, den Dialog beginnen, Workshops durchführen und Mitarbeiter als Prozess-Experten einbinden.',
  ],
  [
    'far fa-sync-alt',
    'VERSTETIGUNG',
    'Kontinuierlich Feedback einholen, Erfolge sichtbar machen und das Gelernte für spätere Projekte festhalten.',
  ],
];

/**
 * One card for both lists. They go through Topics separately, so a title has to be unique only
 * within its own list.
 */
export function Levels() {
  return (
    <CanvasCard title="Ebenen der Mitarbeitereinbindung und Phasen der Mitarbeitereinbindung" icon="far fa-key">
      <h3>Ebenen der Einbindung</h3>
      <Topics topics={levels} />
      <h3>Phasen der Einbindung</h3>
      <Topics topics={phases} />
    </CanvasCard>
  );
}

/**
 * A constant, unlike the function declarations around it, so it has no value until the module has
 * run this far. Levels may still stand above it, because it looks Topics up only when it renders.
 */
const Topics = ({ topics }: { topics: Topic[] }) => (
  <div className="canvas__columns collab__topics">
    {topics.map(([icon, title, text]) => (
      <div key={title} className="collab__topic">
        <i className={icon} />
        <div>
          <strong>{title}</strong>
          <p>{text}</p>
        </div>
      </div>
    ))}
  </div>
);

/**
 * Each pair becomes one table row, with the kind of resistance on the left and the answer on the
 * right. The left text is also the key of the row.
 */
const reactions: [resistance: string, reaction: string][] = [
  [
    'Angst vorm Jobverlust',
    'Automatisierung ersetzt wiederkehrende Aufgaben, nicht Menschen. Zeige konkret, welche neuen Aufgaben und Schulungen es gibt.',
  ],
  [
    '"Das haben wir immer so gemacht"',
    'Würdige die Erfahrung und frage nach den Gründen. Zeige dann, welche Probleme der neue Ablauf löst.',
  ],
  [
    'Skepsis gegenüber Technologie',
    'Starte mit kleinen Pilotprojekten und lass gerade die Skeptiker die Lösung testen. Erfolg überzeugt mehr als jedes Argument.',
  ],
  ['Mangelnde Information', 'Kommuniziere regelmäßig, auch wenn es nichts Neues gibt. Gerüchte entstehen dort, wo Informationen fehlen.'],
  ['Überforderung', 'Biete Schulungen und Unterstützung an und reduziere die Komplexität. Gib allen genug Zeit zum Lernen.'],
];

/**
 * The column headings are written out here and follow the order of the pairs in reactions, so both
 * have to change together.
 */
export function Resistance() {
  return (
    <CanvasCard title="Umgang mit Widerstand" icon="far fa-shield-alt">
      <p>
        Widerstand ist normal und oft ein Zeichen dafür, dass Mitarbeiter die Veränderung ernst nehmen. So begegnest du ihm konstruktiv:
      </p>
      <table className="canvas__table">
        <thead>
          <tr>
            <th>Widerstandstyp</th>
            <th>Konstruktive Reaktion</th>
          </tr>
        </thead>
        <tbody>
          {reactions.map(([resistance, reaction]) => (
            <tr key={resistance}>
              <td>
                <strong>{resistance}</strong>
              </td>
              <td>{reaction}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </CanvasCard>
  );
}

/**
 * The list is a numbered one, so the position here gives the number on the page.
 */
const rules = [
  'Höre mehr zu, als du sprichst. In Workshops und Meetings gehören dir höchstens 30% der Redezeit.',
  'Nimm jedes Bedenken ernst, auch wenn es dir klein erscheint.',
  'Kommuniziere auch dann, wenn es nichts zu sagen gibt.',
  'Feiere jeden Erfolg, egal wie klein er ist.',
  'Gib Fehler offen zu. Das schafft Vertrauen.',
  'Automatisiere mit den Mitarbeitern, nicht gegen sie.',
];

/**
 * Takes its numbers from the ol element. The texts therefore carry none of their own.
 */
export function GoldenRules() {
  return (
    <CanvasCard title="Tipps für dich als Initiator" icon="far fa-lightbulb">
      <h3>Goldene Regeln für erfolgreiche Mitarbeitereinbindung</h3>
      <ol>
        {rules.map((rule) => (
          <li key={rule}>{rule}</li>
        ))}
      </ol>
    </CanvasCard>
  );
}

/**
 * Kept in English, which the list that shows them declares.
 */
const sources = [
  'Prosci: Best Practices in Change Management, on sponsorship and employee engagement',
  'Kotter: The 8 Steps for Leading Change',
  'McKinsey & Company: Involving employees at all levels in transformations',
];

/**
 * The lang attribute covers the list alone: a screen reader can then switch to English for the
 * entries, while the German line above stays with the language of the page.
 */
export function Sources() {
  return (
    <div className="collab__sources">
      Quellen & weiterführende Ressourcen:
      <ul lang="en">
        {sources.map((source) => (
          <li key={source}>{source}</li>
        ))}
      </ul>
    </div>
  );
}
