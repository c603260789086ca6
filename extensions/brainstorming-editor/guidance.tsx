/*
 * Renders the help beside the form: sample names, the six properties, the rating scales and some
 * tips. The exported components take no props and hold no state; they draw constants from this
 * module, and only the property names come from the shared list. Scales and thresholds are mere
 * text here, so a change to the scoring has to be repeated by hand.
 */
import { CanvasCard } from '../makigami-editor/shared/CanvasPage';
import { properties } from './ratings';

/**
 * Each name is also its React key, so the names must differ.
 */
const goodNames = [
  'Urlaubsantraege genehmigen',
  'Eingangsrechnungen freigeben',
  'Kundenanfragen via E-Mail bearbeiten',
  'Monatliches Reporting erstellen',
];

export function NamingGuide() {
  return (
    <CanvasCard title="Beispiele fuer gute Prozessnamen:">
      <ul className="brainstorming__pairs brainstorming__names">
        {goodNames.map((name) => (
          <li key={name}>"{name}"</li>
        ))}
      </ul>
      <p className="brainstorming__warning">
        Abteilungsnamen wie Buchhaltung, Marketing oder HR sind zu allgemein. Bitte konkrete Taetigkeiten nennen!
      </p>
    </CanvasCard>
  );
}

/**
 * Shows `label`, not `markdownLabel`. The rule of thumb is fixed text: the score is computed from
 * the ratings alone and does not count properties.
 */
export function PropertyGuide() {
  return (
    <CanvasCard title="Die 6 Eigenheiten:">
      <ul className="brainstorming__pairs">
        {properties.map(({ short, label }) => (
          <li key={short}>
            <strong>{short}</strong> {label}
          </li>
        ))}
      </ul>
      <p>
        <strong>Faustregel:</strong> 3+ Eigenheiten = Automatisierungskandidat | 2 Eigenheiten = Pruefen lohnt sich | 1 Eigenheit = Eher
        nicht automatisieren
      </p>
    </CanvasCard>
  );
}

type Dimension = [name: string, scale: string];

/**
 * Four dimensions of at most 5 points give the 20 in the card's title. The first element is also
 * the React key, so it must be unique within its list.
 */
const benefits: Dimension[] = [
  ['Zeit eingespart (1-5)', '1=<1h/Woche, 3=5-10h, 5=>20h'],
  ['Kosten reduziert (1-5)', '1=<100 Euro/Monat, 3=500-1000 Euro, 5=>2000 Euro'],
  ['Fehlerreduktion (1-5)', '1=minimal, 3=50% weniger, 5=fast fehlerfrei'],
  ['Mitarbeiterzufriedenheit (1-5)', '1=kaum spuerbar, 3=deutlich, 5="endlich!"'],
];
/**
 * Three dimensions of at most 5 points give 15. With everything rated, the score thus runs from 4
 * - 15 = -11 to 20 - 3 = 17.
 */
const efforts: Dimension[] = [
  ['Anzahl Systeme (1-5)', '1=1-2 Systeme, 3=3-4, 5=5+'],
  ['Anzahl Teams (1-5)', '1=1 Team, 3=2-3, 5=4+'],
  ['Komplexitaet (1-5)', '1=einfach/linear, 3=Entscheidungen, 5=hochkomplex'],
];

/**
 * The line of thresholds is a string in braces because a bare < or > is not allowed as JSX text.
 */
export function RatingGuide() {
  return (
    <div className="brainstorming__ratings">
      <CanvasCard title="Nutzen-Bewertung (max. 20 Pkt.)">
        <Dimensions dimensions={benefits} />
      </CanvasCard>
      <CanvasCard title="Aufwand-Bewertung (max. 15 Pkt.)">
        <Dimensions dimensions={efforts} />
        <p>
          <strong>Score = Nutzen - Aufwand</strong>
          <br />
          {'>=10: Quick Win | 5-9: Gut | 0-4: Mittel | <0: Niedrig'}
        </p>
      </CanvasCard>
    </div>
  );
}

/**
 * Declared after the component that uses it, which works because it is looked up only on
 * rendering. The div makes each pair of term and description one element that can carry a key.
 */
const Dimensions = ({ dimensions }: { dimensions: Dimension[] }) => (
  <dl className="brainstorming__dimensions">
    {dimensions.map(([name, scale]) => (
      <div key={name}>
        <dt>{name}</dt>
        <dd>{scale}</dd>
      </div>
    ))}
  </dl>
);

/**
 * Names stand without quotes or suffix; the list below turns "Open Door" into "Open Door"-Regel.
 */
const rules: [name: string, text: string][] = [
  ['No Surprise', 'Niemand erfaehrt von Veraenderungen aus zweiter Hand.'],
  ['Open Door', 'Weitere Beteiligte koennen jederzeit dazukommen.'],
  ['Co-Creation', 'Mitarbeiter gestalten die Veraenderung mit, statt gestaltet zu werden.'],
];

/**
 * Leaving out a dimension agrees with the scoring: an unrated field stays 0 and adds nothing to
 * its sum.
 */
export function Tips() {
  return (
    <section className="canvas-card">
      <p>
        <strong>Tipp:</strong> Erst alle Prozesse sammeln, dann bewerten. Quantitaet geht vor Qualitaet.
      </p>
      <p>
        <strong>Unsicher bei der Bewertung?</strong> Laesst sich eine Dimension nicht beurteilen, neutrale 3 Punkte vergeben oder sie
        auslassen. Grobe Schaetzungen genuegen.
      </p>
      <p>
        <strong>Change-Mindset und Mitarbeiter-Einbezug dauerhaft bedenken!</strong> Drei Regeln helfen dabei:
      </p>
      <ul>
        {rules.map(([name, text]) => (
          <li key={name}>
            <strong>"{name}"-Regel:</strong> {text}
          </li>
        ))}
      </ul>
    </section>
  );
}
