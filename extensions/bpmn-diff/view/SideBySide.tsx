/*
 * Lays out the two diagrams next to each other and lends their containers to the model's viewers.
 * React owns the empty container elements, and the model draws into them between `attachTo` and
 * `detachViewers`.
 */
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { SplitterLayout } from '../../../components/layout/SplitterLayout';
import type { BpmnDiffDocumentModel } from '../document/BpmnDiffDocumentModel';
import type { BpmnViewerWithSync } from '../document/BpmnViewerWithSync';

export function SideBySide({ model }: { model: BpmnDiffDocumentModel }) {
  const before = useRef<HTMLDivElement>(null);
  const after = useRef<HTMLDivElement>(null);
  // Read here to serve as a dependency below: the model stays the same object over a reload, so a
  // new `bpmnDiff` is what makes the effect detach and attach again.
  const { bpmnDiff } = model;
  // while the canvases still have their size, so that the model knows what they show
  useLayoutEffect(() => {
    if (!bpmnDiff?.changes) return; // the last one failed, and the next one is under way
    // Both refs are set by now, as `Side` renders its container even when there is no drawing. The
    // promise is not awaited, so the cleanup may run before attaching has ended.
    void model.attachTo(before.current!, after.current!);
    return () => model.detachViewers();
  }, [model, bpmnDiff]);
  return (
    <SplitterLayout percentage secondaryInitialSize={50} primaryMinSize={10} secondaryMinSize={10}>
      <Side key="before" caption="Before" viewer={model.bpmnViewerBefore} container={before} />
      <Side key="after" caption="After" viewer={model.bpmnViewerAfter} container={after} />
    </SplitterLayout>
  );
}

interface SideProps {
  caption: string;
  viewer: BpmnViewerWithSync;
  container: RefObject<HTMLDivElement | null>;
}

const Side = ({ caption, viewer, container }: SideProps) => (
  <div className="bpmn-diff__side">
    <div className="bpmn-diff__caption">{caption}</div>
    {!viewer.hasDrawing && <p className="bpmn-diff__missing">The file holds no drawing of a process.</p>}
    <div ref={container} className="bpmn-diff__canvas" />
  </div>
);
