/*
 * Draws the whole process canvas: a header with progress and exports, a row of tabs, the active
 * tab and a footer with the team. The document data and edit come in as props and are passed on to
 * the tab, which changes the document through them. Only the choice of the tab is state of this
 * component, so it is not saved and a newly mounted canvas begins with the dashboard.
 */
import './pilotCanvas.css';
import { type ComponentType, useState } from 'react';
import { CanvasField } from '../makigami-editor/shared/CanvasField';
import { CanvasButton, CanvasPage, CopyMarkdownButton } from '../makigami-editor/shared/CanvasPage';
import type { CanvasProps } from '../makigami-editor/shared/CanvasType';
import { downloadCsv } from '../makigami-editor/shared/exportText';
import { DashboardTab } from './DashboardTab';
import { generateCsv, generateMarkdownExport } from './exports';
import { KpisTab, RisksTab, TimelineTab } from './listTabs';
import type { PilotData } from './pilotData';
import { getDaysUntilGoLive, getProgress } from './progress';

export type TabId = 'kpis' | 'overview' | 'risks' | 'timeline';

/**
 * What each tab gets. DashboardTab imports this as a type only, which is gone at run time, so the
 * two modules do not load each other in a circle.
 */
export interface TabProps {
  data: PilotData;
  edit: CanvasProps<PilotData>['edit'];
  /**
   * Lets a tab open another one, as the risk preview does with its button.
   */
  showTab(id: TabId): void;
}

/**
 * The order of the entries is the order of the buttons. A new TabId without an entry here does not
 * compile.
 */
const tabs: Record<TabId, [label: string, icon: string, Tab: ComponentType<TabProps>]> = {
  overview: ['Dashboard', 'far fa-tachometer-alt', DashboardTab],
  kpis: ['KPIs', 'far fa-bullseye', KpisTab],
  timeline: ['Timeline', 'far fa-calendar', TimelineTab],
  risks: ['Risiken', 'far fa-exclamation-triangle', RisksTab],
};

/**
 * Both exports are made from the data at the moment of the click. Without a process name the
 * download is called prozess-canvas-export.csv. The footer shows the creation date as long as no
 * last change is noted.
 */
export function PilotCanvas({ content: data, edit }: CanvasProps<PilotData>) {
  const [activeTab, setActiveTab] = useState<TabId>('overview');
  // The capital letter matters: JSX would take a lower-case name for an HTML element. Another tab
  // is another component, so switching unmounts the old one along with any state inside it.
  const [, , Tab] = tabs[activeTab];
  return (
    <CanvasPage
      title="Prozess-Canvas"
      subtitle="Planung eures Automatisierungs-Prozesses"
      actions={
        <>
          <span className="canvas__badge">
            <i className="far fa-chart-line" /> {getProgress(data)}% Erfolgskriterien
          </span>
          <CopyMarkdownButton getMarkdown={() => generateMarkdownExport(data)} />
          <CanvasButton
            icon="far fa-download"
            onClick={() => downloadCsv(`prozess-canvas-${data.prozessName || 'export'}.csv`, generateCsv(data))}
          >
            Als CSV exportieren
          </CanvasButton>
        </>
      }
      footer={
        <div className="pilot__footer">
          <div className="pilot__footer-team">
            Team:
            <CanvasField
              label="Team"
              isLabelHidden
              placeholder="Team eingeben..."
              value={data.team}
              onChange={(team) => edit((current) => ({ ...current, team }))}
            />
          </div>
          Letzte Änderung: {data.letzteAenderung || data.erstelltAm}
        </div>
      }
    >
      <div className="pane-tabs pilot__tabs">
        <div role="tablist">
          {Object.entries(tabs).map(([id, [label, icon]]) => (
            <button
              key={id}
              type="button"
              role="tab"
              aria-selected={id === activeTab}
              className={`pane-tab ${id === activeTab ? 'pane-tab--active' : ''}`}
              onClick={() => setActiveTab(id as TabId)}
            >
              <i className={icon} /> {label}
            </button>
          ))}
        </div>
        <GoLiveBadge days={getDaysUntilGoLive(data)} />
      </div>
      <Tab data={data} edit={edit} showTab={setActiveTab} />
    </CanvasPage>
  );
}

/**
 * The limit itself counts as urgent: 7 days are marked, 8 are not.
 */
const urgentDays = 7;

function GoLiveBadge({ days }: { days: number | null }) {
  // Compared with null, so that 0, the day itself, still gets its badge.
  if (days === null) return null;
  return (
    <span className={`canvas__badge ${days <= urgentDays ? 'pilot__go-live--urgent' : ''}`}>
      <i className="far fa-flag-checkered" />
      <span>
        Tage bis Go-Live: <strong>{days}</strong>
      </span>
    </span>
  );
}
