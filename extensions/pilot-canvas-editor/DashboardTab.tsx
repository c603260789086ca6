/*
 * Shows the first tab of the process canvas: name and description, the people involved, a preview
 * of the risks and the success criteria. All values come from the document data in the props, and
 * a change goes through edit as a function from the current data to new data. The tab holds no
 * state of its own, so typed text appears once the changed data comes back. Criteria are changed
 * through the list functions of editLists, plain texts through updateField.
 */
import { CanvasField } from '../makigami-editor/shared/CanvasField';
import { CanvasAddButton, CanvasCard, CanvasIconButton } from '../makigami-editor/shared/CanvasPage';
import { addEntry, removeEntry, updateEntry } from './editLists';
import type { TabProps } from './PilotCanvas';
import type { Texts } from './pilotData';
import { countCheckedCriteria } from './progress';

/**
 * The keys are those of the document and often differ from what the user reads: sponsor is
 * labelled Champion(s), itKontakt is Projektunterstützer. The roles of the exports pair the same
 * keys with the same labels, so a new label has to go into both lists.
 */
const people: [key: keyof Texts, label: string, placeholder: string][] = [
  ['pilotgruppe', 'Prozessbeteiligte', 'Wer testet? Wie viele?'],
  ['keyUser', 'Prozess-Eigentümer', 'Hauptansprechpartner'],
  ['sponsor', 'Champion(s)', 'Botschafter im Team'],
  ['itKontakt', 'Projektunterstützer', 'Eingeben...'],
  ['weitere', 'Notizen', 'Eingeben...'],
];

export function DashboardTab(props: TabProps) {
  const { data, edit } = props;
  // Builds on the data that edit passes in, not on the data of this render, so a change made in
  // between is not overwritten. One function serves all text fields by their key.
  const updateField = (key: keyof Texts, text: string) => edit((current) => ({ ...current, [key]: text }));
  return (
    <div className="canvas__columns pilot__dashboard">
      <CanvasCard title="Prozess & Ziele" icon="far fa-file-alt">
        <CanvasField
          label="Prozess-Name"
          placeholder="Name des Prozesses..."
          value={data.prozessName}
          onChange={(text) => updateField('prozessName', text)}
        />
        <CanvasField
          label="Kurzbeschreibung"
          rows={3}
          placeholder="Beschreiben Sie den Prozess kurz..."
          value={data.kurzbeschreibung}
          onChange={(text) => updateField('kurzbeschreibung', text)}
        />
      </CanvasCard>
      <CanvasCard title="Team & Stakeholder" icon="far fa-users" className="pilot__team">
        {people.map(([key, label, placeholder]) => (
          <CanvasField
            key={key}
            label={`${label}:`}
            placeholder={placeholder}
            value={data[key]}
            onChange={(text) => updateField(key, text)}
          />
        ))}
      </CanvasCard>
      <RiskPreview {...props} />
      <SuccessCriteria {...props} />
    </div>
  );
}

/**
 * For reading only; the texts are edited in the risks tab, which the button opens through showTab.
 * An empty text is replaced by a hint, so a risk just added is visible as a line. With no risks
 * only the button remains.
 */
function RiskPreview({ data, showTab }: TabProps) {
  return (
    <CanvasCard title="Risiken" icon="far fa-exclamation-triangle">
      {data.risks.map(({ id, risiko, gegenmassnahme }) => (
        <p key={id}>
          {risiko || 'Risiko definieren...'}
          <br />
          <span className="canvas__note">→ {gegenmassnahme || 'Gegenmassnahme'}</span>
        </p>
      ))}
      <button type="button" className="btn-link" onClick={() => showTab('risks')}>
        Alle Risiken anzeigen →
      </button>
    </CanvasCard>
  );
}

/**
 * Each criterion has a checkbox, a text field and a button to remove it, and all three find it by
 * id, so they hit the right one even after another entry has gone. A criterion without text still
 * gives its checkbox a name for screen readers. The progress bar needs a maximum above 0 and gets
 * 1 while the list is empty; the count beside it still shows the real length.
 */
function SuccessCriteria({ data, edit }: TabProps) {
  const { erfolgskriterien } = data;
  // Taken from the same function as the count in the Markdown export, so both show the same
  // number.
  const checked = countCheckedCriteria(data);
  return (
    <CanvasCard title="Erfolgskriterien" icon="far fa-check-circle">
      <p>Der Prozess gilt als erfolgreich, wenn:</p>
      {erfolgskriterien.map((criterion) => (
        <div key={criterion.id} className={`pilot__criterion ${criterion.checked ? 'pilot__criterion--checked' : ''}`}>
          <input
            type="checkbox"
            aria-label={criterion.text || 'Erfolgskriterium'}
            checked={criterion.checked}
            onChange={() => edit((current) => updateEntry(current, 'erfolgskriterien', criterion.id, { checked: !criterion.checked }))}
          />
          <CanvasField
            label="Erfolgskriterium"
            isLabelHidden
            placeholder="Erfolgskriterium eingeben..."
            value={criterion.text}
            onChange={(text) => edit((current) => updateEntry(current, 'erfolgskriterien', criterion.id, { text }))}
          />
          <CanvasIconButton
            icon="far fa-trash"
            title="Erfolgskriterium entfernen"
            onClick={() => edit((current) => removeEntry(current, 'erfolgskriterien', criterion.id))}
          />
        </div>
      ))}
      <CanvasAddButton add={() => edit((current) => addEntry(current, 'erfolgskriterien'))}>Erfolgskriterium hinzufuegen</CanvasAddButton>
      <div className="pilot__progress">
        <span>Fortschritt</span>
        <span>
          {checked}/{erfolgskriterien.length}
        </span>
        <progress className="canvas__progress" value={checked} max={erfolgskriterien.length || 1} aria-label="Fortschritt" />
      </div>
    </CanvasCard>
  );
}
