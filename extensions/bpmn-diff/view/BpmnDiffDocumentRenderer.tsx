/*
 * Shows a comparison tab in one of its states: failed, slow, not there yet, or ready.
 * `ComparisonTab` gets the model, which is null while it is awaited and an Error if it could not
 * be made, and picks the state from it. After a failure, `useRetry` waits for a sign that a new
 * try may succeed and raises the attempt count in the outer component. That count is part of the
 * key, so the tab is mounted afresh and asks for its model again.
 */
import './bpmnDiff.css';
import { useEffect, useLayoutEffect, useReducer, useState } from 'react';
import { EditorContent, EditorFrame } from '../../../components/frame/EditorFrame';
import { EditorLoading } from '../../../components/frame/EditorLoading';
import { EditorLoadingError } from '../../../components/frame/EditorLoadingError';
import { useEditorDocumentModel } from '../../../components/useEditorDocumentModel';
import { useEvent } from '../../../components/useEvent';
import type { EditorDocument, EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import { parseBpmnDiffUri } from '../comparisonUri';
import { BpmnDiffDocumentModel } from '../document/BpmnDiffDocumentModel';
import { ComparisonTitle } from './ComparisonTitle';
import { ComparisonToolbar } from './ComparisonToolbar';
import { SideBySide } from './SideBySide';

/** Milliseconds that a comparison may take before the tab shows that it is at work. */
const patience = 400;

/** A document that gets another name takes its comparison along, which is made anew then. */
export function BpmnDiffDocumentRenderer(props: EditorRendererProps) {
  // The dispatch function of a reducer keeps its identity, so passing it down does not make the
  // effect in `useRetry` subscribe again with every render.
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0);
  // After one failure the key goes from `0 <uri>` to `1 <uri>`. React then drops the old tab with
  // its state and effects instead of updating it.
  return <ComparisonTab key={`${attempt} ${props.editorDocument.uri}`} tryAgain={tryAgain} {...props} />;
}

function ComparisonTab({ quarrow, editorDocument, tryAgain }: EditorRendererProps & { tryAgain(): void }) {
  const model = useEditorDocumentModel(quarrow, editorDocument, BpmnDiffDocumentModel);
  const isSlow = useSlowLoading(model);
  // `errorWhileReload` is read from the metadata during rendering, so the tab has to hear of
  // metadata updates to show it or take it away.
  useEvent(quarrow.editors, 'EVENT_EDITOR_DOCUMENT_METADATA_UPDATED');
  useRetry(quarrow, editorDocument, model instanceof Error, tryAgain);

  // An Error in place of the model comes first; the metadata is asked only if there is none.
  const error = model instanceof Error ? model.message : editorDocument.metadata.errorWhileReload;
  // While the model is still null, an error left in the metadata is not shown. This check also
  // precedes the slow one, so a failure is never hidden behind the loading sign.
  if (model && error) return <LoadingError quarrow={quarrow} editorDocument={editorDocument} message={String(error)} />;
  // In a slow reload this takes the place of `Comparison`. `SideBySide` is unmounted with it,
  // which detaches the viewers until the comparison is back.
  if (isSlow)
    return (
      <EditorFrame>
        <EditorContent>
          <EditorLoading />
        </EditorContent>
      </EditorFrame>
    );
  // Reached with null during the first 400 ms, when the tab stays blank instead of flashing a
  // loading sign.
  if (!(model instanceof BpmnDiffDocumentModel)) return null;
  return <Comparison quarrow={quarrow} editorDocument={editorDocument} model={model} />;
}

function Comparison({ quarrow, editorDocument, model }: EditorRendererProps & { model: BpmnDiffDocumentModel }) {
  // A reload changes the model in place and the props stay the same, so this event is what brings
  // the new `bpmnDiff` to `SideBySide`.
  useEvent(model, 'EVENT_RELOADING_DONE');
  return (
    <EditorFrame>
      <ComparisonToolbar quarrow={quarrow} editorDocument={editorDocument} />
      <ComparisonTitle quarrow={quarrow} editorDocument={editorDocument} model={model} />
      <EditorContent>
        <SideBySide model={model} />
      </EditorContent>
    </EditorFrame>
  );
}

/** True from the moment at which a comparison takes long until it has ended. */
function useSlowLoading(model: BpmnDiffDocumentModel | Error | null): boolean {
  const [isSlow, setIsSlow] = useState(false);
  useEffect(() => {
    if (model instanceof Error) return;
    let timer: ReturnType<typeof setTimeout>;
    const start = () => {
      // Two starts in a row leave one timer, which counts from the later start.
      clearTimeout(timer);
      timer = setTimeout(() => setIsSlow(true), patience);
    };
    const end = () => {
      clearTimeout(timer);
      setIsSlow(false);
    };
    // No event tells of work that began before this effect ran, so a missing or initializing model
    // starts the clock here.
    if (!model || model.isInitializing()) start();
    const subscriptions = model ? [model.on('EVENT_RELOADING', start), model.on('EVENT_RELOADING_DONE', end)] : [];
    return () => {
      // Stops a timer that belongs to the previous model. If a finished model arrives after 300
      // ms, the timer is cleared 100 ms before it would have reported slowness.
      end();
      for (const subscription of subscriptions) subscription.dispose();
    };
  }, [model]);
  return isSlow;
}

/** A comparison that could not even be made has no model that would notice what changes. */
function useRetry({ editors }: Halvek, editorDocument: EditorDocument, hasFailed: boolean, tryAgain: () => void) {
  // A layout effect subscribes in the same commit that shows the error, so no event is lost in the
  // time before a passive effect would run.
  useLayoutEffect(() => {
    if (!hasFailed) return;
    const { parentUri } = parseBpmnDiffUri(editorDocument.uri);
    const subscriptions = [
      editors.on('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', ({ uri }) => uri === parentUri && tryAgain()),
      editors.on('EVENT_EDITOR_AREA_FOCUS_UPDATED', (focused) => focused === editorDocument && tryAgain()),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.dispose();
    };
  }, [editors, editorDocument, hasFailed, tryAgain]);
}

function LoadingError({ quarrow: { editors }, editorDocument, message }: EditorRendererProps & { message: string }) {
  // Whether the parent document is found decides the advice: a button that leads to it, or a hint
  // to check the two compared files.
  const parentDocument = editors.getEditorDocumentByUri(parseBpmnDiffUri(editorDocument.uri).parentUri);
  const subtitle = parentDocument ? (
    <>
      You could try to{' '}
      <button type="button" className="btn-link" onClick={() => editors.focusOrOpenEditorDocument(parentDocument)}>
        go to the parent document
      </button>{' '}
      and save/discard the changes. Make sure to make a backup beforehand. For example, you could export the parent document as a new file.
      (File -&gt; Export File as ...)
    </>
  ) : (
    'Please make sure that diff-before and diff-after point to valid BPMN files.'
  );
  return (
    <EditorFrame>
      <EditorLoadingError title="Error while loading the diff view" subtitle={subtitle} errorMessage={message} />
    </EditorFrame>
  );
}
