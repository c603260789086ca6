/*
 * Lays out the whole Makigami board: counters, swimlanes, the panel of the selected step, the
 * waste analysis and the process flow. The board comes in as content and is never changed here;
 * changes go through edit as functions from the current board to a new one. The only state is the
 * id of the selected step, shared by grid and panel. All figures are worked out from the board at
 * each render.
 */
import './makigamiBoard.css';
import { useState } from 'react';
import { countWaste, getLaneName, getRecommendations, getStats, getStepsInOrder, UNNAMED } from './analysis';
import type { Board } from './board';
import { addStep, deleteStep, getNextId } from './editBoard';
import { generateMarkdownExport } from './generateMarkdownExport';
import { generatePrintHtml } from './generatePrintHtml';
import { getStepType } from './kinds';
import { printAsPdf } from './printAsPdf';
import { StepPanel } from './StepPanel';
import { SwimlaneGrid } from './SwimlaneGrid';
import { CanvasButton, CanvasCard, CanvasPage, CopyMarkdownButton } from './shared/CanvasPage';
import type { CanvasProps } from './shared/CanvasType';
import { getStepColor } from './stepColor';

export function MakigamiBoard({ content: board, edit }: CanvasProps<Board>) {
  const [selectedStepId, selectStep] = useState<number | null>(null);
  // Looked up by id at each render, so the panel shows the step as last edited. If the step is
  // gone, for instance with its lane, nothing is found and the panel closes. The id also serves as
  // the panel's key, so that another step gets a fresh panel.
  const selectedStep = board.steps.find(({ id }) => id === selectedStepId);
  return (
    <CanvasPage
      title={
        <>
          <span className="makigami__scroll">巻紙</span> Makigami-Board
        </>
      }
      subtitle="Prozessanalyse mit Schwimmbahnen und Verschwendungsidentifikation"
      actions={
        <>
          <CopyMarkdownButton getMarkdown={() => generateMarkdownExport(board)} />
          <CanvasButton icon="far fa-file-pdf" onClick={() => printAsPdf(generatePrintHtml(board))}>
            Als PDF drucken
          </CanvasButton>
        </>
      }
      footer={board.letzteAenderung && `Letzte Aenderung: ${board.letzteAenderung}`}
    >
      <Counters board={board} />
      <div className="makigami__main">
        <SwimlaneGrid
          board={board}
          edit={edit}
          selectedStepId={selectedStepId}
          selectStep={selectStep}
          addStep={(laneId) => {
            // Foretells the id that addStep will assign, as both use getNextId: with steps 1 and 3
            // the new one is 4. The two must keep the same rule, or the new step would not be the
            // selected one.
            selectStep(getNextId(board.steps));
            edit((current) => addStep(current, laneId));
          }}
        />
        {selectedStep && (
          <StepPanel
            key={selectedStep.id}
            step={selectedStep}
            lanes={board.lanes}
            edit={edit}
            deleteStep={() => {
              selectStep(null); // an undo would open its panel again
              edit((current) => deleteStep(current, selectedStep.id));
            }}
          />
        )}
      </div>
      <WasteAnalysis board={board} />
      {board.steps.length > 0 && <ProcessFlow board={board} />}
    </CanvasPage>
  );
}

/**
 * The words double as keys, so no two counters may share one.
 */
function Counters({ board }: { board: Board }) {
  const { totalSteps, totalLanes, mediaBreaks, waitSteps, totalWaste } = getStats(board);
  const counters: [icon: string, value: number, word: string][] = [
    ['far fa-list', totalSteps, 'Schritte'],
    ['far fa-swimlanes', totalLanes, 'Swimlanes'],
    ['far fa-unlink', mediaBreaks, 'Medienbrueche'],
    ['far fa-clock', waitSteps, 'Wartezeiten'],
    ['far fa-exclamation-triangle', totalWaste, 'Muda gesamt'],
  ];
  return (
    <div className="makigami__counters">
      {counters.map(([icon, value, word]) => (
        <span key={word}>
          <i className={icon} /> <strong>{value}</strong> {word}
        </span>
      ))}
    </div>
  );
}

/**
 * Each bar measures the steps that carry a kind of waste against all steps: 2 of 5 fills it to 40
 * percent. An empty board uses 1 as the maximum, because a progress element needs one above zero.
 */
function WasteAnalysis({ board }: { board: Board }) {
  return (
    <CanvasCard title="Verschwendungsanalyse">
      <div className="makigami__waste">
        {countWaste(board.steps).map(({ type, count }) => (
          <div key={type.key} className="makigami__waste-row">
            <span>
              <i className={type.icon} /> {type.label}
            </span>
            <progress className="canvas__progress" value={count} max={board.steps.length || 1} aria-label={type.label} />
            <strong>{count}</strong>
          </div>
        ))}
      </div>
      <h3>Empfehlungen</h3>
      <ul>
        {getRecommendations(board).map((text) => (
          <li key={text}>{text}</li>
        ))}
      </ul>
    </CanvasCard>
  );
}

/**
 * Lists the steps of all lanes in one sequence by column, so each entry names its lane. Rendered
 * only when the board has steps.
 */
function ProcessFlow({ board }: { board: Board }) {
  return (
    <CanvasCard title="Prozessfluss">
      <ol className="makigami__flow">
        {getStepsInOrder(board.steps).map(({ id, type, title, laneId }) => (
          <li key={id}>
            <span className="makigami__flow-step" style={getStepColor(type)}>
              <i className={getStepType(type).icon} />
              <span>
                {title || UNNAMED}
                <small>{getLaneName(board, laneId)}</small>
              </span>
            </span>
            <i className="far fa-arrow-right" />
          </li>
        ))}
      </ol>
    </CanvasCard>
  );
}
