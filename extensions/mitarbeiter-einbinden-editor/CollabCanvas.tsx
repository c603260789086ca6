/*
 * Draws the canvas for involving employees: guidance, method cards, a checklist with its progress,
 * and notes. The content comes in through the props and changes only through `edit`, which takes a
 * function from the current content to the next. Progress and the Markdown export are worked out
 * from that content on each use, so they need no state of their own. Only `Notes` keeps local
 * state, to tell its own typing from changes made elsewhere.
 */
import './collabCanvas.css';
import { useState } from 'react';
import { MarkdownEditor } from '../../components/markdown-editor/MarkdownEditor';
import { CanvasCard, CanvasPage, CopyMarkdownButton } from '../makigami-editor/shared/CanvasPage';
import type { CanvasProps } from '../makigami-editor/shared/CanvasType';
import { generateMarkdownExport, getCheckedCount, getProgress, phases, toggleCheck } from './checklist';
import type { CollabData } from './collabData';
import { GoldenRules, Levels, Resistance, Sources } from './guidance';
import { MethodCards } from './MethodCards';

export function CollabCanvas(props: CanvasProps<CollabData>) {
  const { content: data, edit } = props;
  const { checked, total } = getCheckedCount(data);
  // Choosing the expanded method again collapses it: the content then stores null, otherwise the
  // chosen method.
  return (
    <CanvasPage
      title="Mitarbeiter einbinden"
      subtitle="Die Grundlage für erfolgreiche Prozessautomatisierung"
      actions={
        <>
          <CopyMarkdownButton getMarkdown={() => generateMarkdownExport(data)} />
          <span className="canvas__badge">
            <i className="far fa-chart-line" /> {getProgress(data)}% Checkliste ({checked}/{total})
          </span>
        </>
      }
      footer={
        <>
          <Sources />
          {data.letzteAenderung && `Letzte Änderung: ${data.letzteAenderung}`}
        </>
      }
    >
      <Levels />
      <MethodCards
        expandedMethod={data.expandedMethod}
        setExpandedMethod={(method) =>
          edit((current) => ({ ...current, expandedMethod: current.expandedMethod === method ? null : method }))
        }
      />
      <CheckItems data={data} edit={edit} />
      <Resistance />
      <GoldenRules />
      <Notes {...props} />
    </CanvasPage>
  );
}

/**
 * Ticks are stored by phase key and position in `items`, not by text, so reordering items would
 * move existing ticks to other steps. A position without a stored value shows as unticked.
 */
function CheckItems({ data, edit }: { data: CollabData; edit: CanvasProps<CollabData>['edit'] }) {
  return (
    <CanvasCard title="Checkliste: Mitarbeiter einbinden" icon="far fa-tasks">
      <p>Nutze diese Checkliste, um sicherzustellen, dass du alle wichtigen Schritte abdeckst.</p>
      <div className="canvas__columns">
        {phases.map(({ key, title, items }) => (
          <section key={key}>
            <h3>PHASE {title}</h3>
            {items.map(({ text, recommendation }, index) => (
              <div key={text} className="collab__item">
                <label>
                  <input
                    type="checkbox"
                    checked={data.checklist[key][index] === true}
                    onChange={() => edit((current) => toggleCheck(current, key, index))}
                  />
                  <span>{text}</span>
                </label>
                {recommendation && <p className="canvas__note">{recommendation}</p>}
              </div>
            ))}
          </section>
        ))}
      </div>
    </CanvasCard>
  );
}

function Notes({ quarrow, editorDocument, content: { notes }, edit }: CanvasProps<CollabData>) {
  // counts the texts that the editor has not reported itself
  const [known, setKnown] = useState({ notes, revision: 0 });
  // Setting state while rendering makes React render again at once, and the condition is false by
  // then. If 'A' is known at revision 0 and 'B' arrives from elsewhere, 'B' becomes known at
  // revision 1.
  if (notes !== known.notes) setKnown({ notes, revision: known.revision + 1 });
  const updateNotes = (text: string) => {
    // Typed text is noted under the unchanged revision, so it is not taken for a foreign change
    // when it comes back as content.
    setKnown(({ revision }) => ({ notes: text, revision }));
    // Returning the same object for equal text leaves the content as it is.
    edit((current) => (current.notes === text ? current : { ...current, notes: text }));
  };
  return (
    <CanvasCard title="Meine Notizen & nächste Schritte" icon="far fa-pen">
      <div className="collab__notes">
        <MarkdownEditor
          quarrow={quarrow}
          data={notes}
          revision={known.revision}
          documentUri={editorDocument.uri}
          enableImages={false}
          onDataChanged={updateNotes}
        />
      </div>
    </CanvasCard>
  );
}
