/*
 * Lays out the German form for collecting and rating processes: guides, the table, further advice
 * and the exports. It holds no state: the content comes in as a prop, and changes leave as
 * functions given to `edit`.
 */
import './brainstormingForm.css';
import { CanvasAddButton, CanvasButton, CanvasPage, CopyMarkdownButton } from '../makigami-editor/shared/CanvasPage';
import type { CanvasProps } from '../makigami-editor/shared/CanvasType';
import { downloadCsv } from '../makigami-editor/shared/exportText';
import { generateCsv, generateMarkdownExport } from './exports';
import { NamingGuide, PropertyGuide, RatingGuide, Tips } from './guidance';
import { ProcessTable } from './ProcessTable';
import type { Brainstorming } from './processes';
import { addProcess } from './ratings';

/**
 * `addProcess` is handed over, not called here, so that `edit` can apply it to the canvas. Both
 * exports are built on the click from the list in the order of the content; the sorting of the
 * table stays inside the table and does not reach them.
 */
export function BrainstormingForm({ content: { processes, letzteAenderung }, edit }: CanvasProps<Brainstorming>) {
  return (
    <CanvasPage
      title="Brainstorming-Formular"
      subtitle="Schritt 1: Relevante Prozesse identifizieren"
      actions={
        <>
          <CopyMarkdownButton getMarkdown={() => generateMarkdownExport(processes)} />
          <CanvasButton icon="far fa-download" onClick={() => downloadCsv('brainstorming-prozesse.csv', generateCsv(processes))}>
            Als CSV exportieren
          </CanvasButton>
        </>
      }
      footer={letzteAenderung && `Letzte Änderung: ${letzteAenderung}`}
    >
      <div className="canvas__columns">
        <NamingGuide />
        <PropertyGuide />
      </div>
      <section className="canvas-card">
        <ProcessTable processes={processes} edit={edit} />
        <CanvasAddButton add={() => edit(addProcess)}>Neuen Prozess hinzufuegen</CanvasAddButton>
      </section>
      <RatingGuide />
      <Tips />
    </CanvasPage>
  );
}
