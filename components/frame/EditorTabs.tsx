/*
 * Draws the row of tabs of one editor with a menu button beside it. Each tab is given its place,
 * which its drags carry, and the list itself takes the drops that land on none of the tabs. One
 * effect registers the list as that drop target, another keeps the active tab in view. Arrow keys
 * are handled here and not in the tab, since moving the focus needs the neighbours.
 */
import { dropTargetForElements } from '@atlaskit/pragmatic-drag-and-drop/adapter/element-adapter';
import { type KeyboardEvent, useEffect, useRef } from 'react';
import { findParentUri } from '../../base/fragmentUris';
import type { EditorNode } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { openMenu } from '../menus/openMenu';
import { useEventValue } from '../useEventValue';
import { EditorTab } from './EditorTab';
import { getDocumentKey } from './getDocumentKey';
import { isDraggedTab, moveTab } from './moveTab';

interface Props {
  quarrow: Halvek;
  editor: EditorNode;
  isFocused: boolean;
  /** A click on a tab means its document: what is typed next goes there. */
  focusContent(): void;
}

const dataEvents = ['EVENT_EDITOR_DOCUMENT_DATA_UPDATED'] as const;

export function EditorTabs({ quarrow, editor, isFocused, focusContent }: Props) {
  const { editors } = quarrow;
  const { editorId, editorDocuments, activeEditorDocumentIndex } = editor;
  // The result goes unused, as the tabs read hasUnsavedChanges themselves; the call is there to
  // draw them anew. The flags are joined to a string because strings compare by content, where a
  // new array would differ each time. Two tabs of which the second has unsaved changes give 01.
  useEventValue(editors, dataEvents, () => editorDocuments.map(({ hasUnsavedChanges }) => Number(hasUnsavedChanges)).join(''));
  const list = useRef<HTMLDivElement>(null);
  const { focusedEditorDocumentUri } = editors.getViewData();
  const activeLabel = editorDocuments[activeEditorDocumentIndex]?.label;

  useEffect(() => {
    const element = list.current!;
    return dropTargetForElements({
      element,
      canDrop: ({ source }) => isDraggedTab(source.data),
      onDrop: ({ source, location }) => {
        // A drop on a tab reaches the list as well, with the innermost target first in
        // dropTargets. Without this check the tab and the list would both move the dragged one.
        const isBehindTheTabs = location.current.dropTargets[0]?.element === element;
        // The length is the index after the last tab, so the dragged one goes to the end. It is
        // also why the effect depends on editorDocuments.
        if (isBehindTheTabs && isDraggedTab(source.data)) moveTab(editors, source.data, editorId, editorDocuments.length);
      },
    });
  }, [editors, editorId, editorDocuments]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: with another name the tab has another width
  useEffect(() => {
    const element = list.current!;
    // With 'nearest' a tab that is wholly in view doesn't move.
    const show = () => element.children[activeEditorDocumentIndex]?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    // Watching the size matters because a list that gets narrower can push the active tab out of
    // view without any change of the index.
    const observer = new ResizeObserver(show); // calls at once too
    observer.observe(element);
    return () => observer.disconnect();
  }, [activeEditorDocumentIndex, activeLabel]);

  return (
    <div className="editor-tabs">
      <div
        ref={list}
        className="editor-tabs__list"
        role="tablist"
        onKeyDown={moveFocus}
        onWheel={({ currentTarget, deltaY }) => currentTarget.scrollBy(deltaY, 0)}
      >
        {editorDocuments.map((editorDocument, index) => (
          <EditorTab
            key={getDocumentKey(editorDocument)}
            quarrow={quarrow}
            editorDocument={editorDocument}
            place={{ editorId, index }}
            isActive={index === activeEditorDocumentIndex}
            isFocused={isFocused && index === activeEditorDocumentIndex}
            isRelated={isRelated(editorDocument.uri, focusedEditorDocumentUri)}
            focusContent={focusContent}
          />
        ))}
      </div>
      <div className="editor-tabs__controls">
        <button
          type="button"
          className="pane-header__icon"
          title="More"
          onMouseDown={(event) => event.preventDefault()}
          onClick={(event) =>
            openMenu({
              anchor: event.currentTarget,
              content: { menuId: 'std/editor/editor-tab-list-controls/more', args: [editorDocuments] },
              byKeyboard: event.detail === 0,
            })
          }
        >
          <i className="mdi mdi-dots-vertical" />
        </button>
      </div>
    </div>
  );
}

/** The arrow keys go from tab to tab; Enter shows the document. */
function moveFocus(event: KeyboardEvent<HTMLElement>): void {
  const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
  const tabs = [...event.currentTarget.children] as HTMLElement[];
  const index = tabs.indexOf(event.target as HTMLElement);
  // Any other key has no step. An index of -1 means that the focus is on something inside a tab,
  // such as its close button, and not on the tab itself.
  if (!step || index < 0) return;
  event.stopPropagation();
  // The focus goes round at both ends. With three tabs, left from the first gives -1 % 3 = -1, and
  // at(-1) is the last; right from the last gives 3 % 3 = 0, the first.
  tabs.at((index + step) % tabs.length)?.focus();
}

/** Parent, parts and siblings of the focused document, when one of the two is a part of a document. */
function isRelated(uri: string, focusedUri: string | null): boolean {
  if (!focusedUri || uri === focusedUri) return false;
  const [parent, focusedParent] = [findParentUri(uri), findParentUri(focusedUri)];
  // Documents without a parent have null here. Without the null check, any two of them would count
  // as siblings.
  return uri === focusedParent || parent === focusedUri || (parent !== null && parent === focusedParent);
}
