/*
 * Turns the pointer position of a dragged tab into one of three zones of an editor and hands the
 * drop to moveTabToZone. A monitor that lives as long as the component sets isDragging. Only then
 * is the overlay drawn, and the second effect, which runs again on that change, finds its element
 * and registers it as a drop target. The zone in state just draws the highlight; a drop works it
 * out afresh from its own position.
 */
import { dropTargetForElements, monitorForElements } from '@atlaskit/pragmatic-drag-and-drop/adapter/element-adapter';
import { useEffect, useRef, useState } from 'react';
import type { EditorNode } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { type DropZone, isDraggedTab, moveTabToZone } from './moveTab';

/** Lies over the document while a tab is dragged, and shows where it would go: into this editor, or into a new one beside or below it. */
export function EditorDropZone({ quarrow: { editors }, editor }: { quarrow: Halvek; editor: EditorNode }) {
  const element = useRef<HTMLDivElement>(null);
  const [isDragging, setIsDragging] = useState(false);
  const [zone, setZone] = useState<DropZone | null>(null);
  const { editorId, editorDocuments } = editor;

  useEffect(
    () =>
      monitorForElements({
        canMonitor: ({ source }) => isDraggedTab(source.data),
        onDragStart: () => setIsDragging(true),
        onDrop: () => setIsDragging(false),
      }),
    [],
  );
  useEffect(() => {
    const target = element.current;
    if (!isDragging || !target) return;
    const findZone = ({ clientX, clientY }: { clientX: number; clientY: number }, fromEditorId: unknown): DropZone => {
      if (fromEditorId === editorId && editorDocuments.length < 2) return 'whole'; // the only tab cannot leave a new editor beside it
      const { left, top, width, height } = target.getBoundingClientRect();
      // The right edge is tested first and so wins the corner. In an overlay 1000 wide and 500
      // high, a pointer 800 from the left and 450 from the top gives 0.8 and thus 'right', though
      // 450 / 500 is past 0.7 too.
      if ((clientX - left) / width > 0.7) return 'right';
      return (clientY - top) / height > 0.7 ? 'bottom' : 'whole';
    };
    return dropTargetForElements({
      element: target,
      canDrop: ({ source }) => isDraggedTab(source.data),
      onDrag: ({ source, location }) => setZone(findZone(location.current.input, source.data.editorId)),
      onDragLeave: () => setZone(null),
      onDrop: ({ source, location }) => {
        setZone(null);
        if (isDraggedTab(source.data))
          moveTabToZone(editors, source.data, editorId, findZone(location.current.input, source.data.editorId));
      },
    });
  }, [isDragging, editors, editorId, editorDocuments]);

  if (!isDragging) return null;
  return (
    <div ref={element} className="editor-drop-zone">
      {zone && <div className={`editor-drop-zone__target editor-drop-zone__target--${zone}`} />}
    </div>
  );
}
