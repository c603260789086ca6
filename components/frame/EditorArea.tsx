/*
 * Places the editors and the gaps between them as boxes over the whole area. The service owns the
 * layout; each render reads it anew, and `arrangeEditors` turns it into two flat lists. Moving a
 * gap writes the new sizes back to the service and draws again.
 */
import { useReducer } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { useEvent } from '../useEvent';
import { arrangeEditors, type Box } from './arrangeEditors';
import { Editor } from './Editor';
import { EditorGap } from './EditorGap';
import { EmptyEditorArea } from './EmptyEditorArea';

export function EditorArea({ quarrow }: { quarrow: Halvek }) {
  // not the event of every keystroke: what shows unsaved changes listens to that one itself
  useEvent(quarrow.editors, 'EVENT_EDITOR_AREA_LAYOUT_UPDATED');
  useEvent(quarrow.editors, 'EVENT_EDITOR_AREA_FOCUS_UPDATED');
  useEvent(quarrow.editors, 'EVENT_EDITOR_DOCUMENT_URI_UPDATED');
  // The count means nothing; raising it only forces a render, which then reads the changed layout.
  const [, draw] = useReducer((count: number) => count + 1, 0);
  const { layout, focusedEditorId, editorTabsVisible } = quarrow.editors.getViewData();
  // As all boxes are siblings keyed by editor id, an editor stays mounted when the layout around
  // it changes.
  const { editors, gaps } = arrangeEditors(layout);
  if (editors.length === 0) return <EmptyEditorArea quarrow={quarrow} />;
  return (
    <main className="editor-area">
      <div className="editor-area__boxes">
        {editors.map(({ editor, box }) => (
          <div key={editor.editorId} className="editor-area__box" style={toStyle(box)}>
            <Editor quarrow={quarrow} editor={editor} isFocused={editor.editorId === focusedEditorId} tabsVisible={editorTabsVisible} />
          </div>
        ))}
        {gaps.map((gap) => (
          <EditorGap
            key={gap.key}
            gap={gap}
            onResize={(sizes) => {
              quarrow.editors.resizeEditors(gap.container, sizes);
              draw(); // at once: the service announces the end of the movement
            }}
          />
        ))}
      </div>
    </main>
  );
}

/**
 * The box is in percent of the area: left 50, top 0, width 50 and height 100 fill its right half,
 * and follow when the window is resized.
 */
const toStyle = ({ left, top, width, height }: Box) => ({ left: `${left}%`, top: `${top}%`, width: `${width}%`, height: `${height}%` });
