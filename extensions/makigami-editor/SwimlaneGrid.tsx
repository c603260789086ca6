/*
 * Renders the board as a table in which time runs from left to right and each step is a card in
 * its lane's row. Rows end with a button that adds a step, and a field below the table adds a
 * lane. Lanes are changed here through edit, while selecting and adding steps is left to the
 * owner, which keeps the selection. Only the name typed for the next lane is local state.
 */
import { type CSSProperties, useEffect, useRef, useState } from 'react';
import { FormInput } from '../../components/forms/FormInput';
import { getCells, UNNAMED } from './analysis';
import type { Board, Step } from './board';
import { addLane, deleteLane, getColumnCount } from './editBoard';
import { findWasteTypes, getStepType } from './kinds';
import { CanvasButton, CanvasIconButton } from './shared/CanvasPage';
import type { CanvasProps } from './shared/CanvasType';
import { getStepColor } from './stepColor';

interface Props {
  board: Board;
  edit: CanvasProps<Board>['edit'];
  selectedStepId: number | null;
  selectStep(stepId: number): void;
  addStep(laneId: number): void;
}

/** A row for each lane and a column for each position in the process. */
export function SwimlaneGrid({ board, edit, selectedStepId, selectStep, addStep }: Props) {
  const [newLaneName, setNewLaneName] = useState('');
  // The highest column in use, not the number of steps: steps in columns 1 and 4 give four
  // columns, two of them empty. All rows get the same number, which keeps the columns aligned.
  const columnCount = getColumnCount(board.steps);
  // Serves both the button and submitting the field. A blank name adds no lane, as addLane returns
  // the board unchanged, but the field is cleared all the same.
  const add = () => {
    edit((current) => addLane(current, newLaneName));
    setNewLaneName('');
  };
  return (
    <div className="makigami__lanes">
      <div className="makigami__scroller">
        <table className="makigami__grid">
          <tbody>
            {board.lanes.map((lane) => (
              <tr key={lane.id}>
                <th scope="row" style={{ '--lane-color': lane.color } as CSSProperties}>
                  <div className="makigami__lane">
                    <span>{lane.name}</span>
                    <CanvasIconButton icon="far fa-times" title="Lane entfernen" onClick={() => edit((now) => deleteLane(now, lane.id))} />
                  </div>
                </th>
                {getCells(lane, board.steps, columnCount).map((step, index) => (
                  <td key={index}>
                    {step && <StepCard step={step} isSelected={step.id === selectedStepId} select={() => selectStep(step.id)} />}
                  </td>
                ))}
                <td className="makigami__add">
                  <CanvasIconButton icon="far fa-plus" title="Neuen Schritt hinzufuegen" onClick={() => addStep(lane.id)} />
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      </div>
      <div className="makigami__new-lane">
        <FormInput
          className="form-control canvas__draft"
          placeholder="Neue Swimlane..."
          value={newLaneName}
          onChange={setNewLaneName}
          onSubmit={add}
          htmlAttributes={{ 'aria-label': 'Neue Swimlane' }}
        />
        <CanvasButton icon="far fa-plus" onClick={add}>
          Hinzufuegen
        </CanvasButton>
      </div>
    </div>
  );
}

/**
 * A step as a button that shows its medium, duration and waste only where there are any. The
 * pressed state tells assistive technology which card is selected.
 */
function StepCard({ step, isSelected, select }: { step: Step; isSelected: boolean; select(): void }) {
  const { icon, label } = getStepType(step.type);
  const waste = findWasteTypes(step.waste);
  const card = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    // Also runs when a card appears already selected, so a step just added at the far right comes
    // into view. With "nearest" a card that is fully visible doesn't move. The ref is set by then,
    // because the button is always rendered and effects run after that.
    if (isSelected) card.current!.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }, [isSelected]);
  return (
    <button ref={card} type="button" className="makigami__step" aria-pressed={isSelected} style={getStepColor(step.type)} onClick={select}>
      <span className="makigami__step-type">
        <i className={icon} /> {label}
      </span>
      <strong>{step.title || UNNAMED}</strong>
      {step.medium && (
        <span>
          <i className="far fa-desktop" /> {step.medium}
        </span>
      )}
      {step.duration && (
        <span>
          <i className="far fa-clock" /> {step.duration}
        </span>
      )}
      {waste.length > 0 && (
        <span className="makigami__step-waste" style={getStepColor('media_break')}>
          {waste.map((type) => (
            <i key={type.key} className={type.icon} title={type.label} />
          ))}
        </span>
      )}
    </button>
  );
}
