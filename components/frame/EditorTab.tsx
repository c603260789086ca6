/*
 * Draws one tab of an editor and turns clicks, keys and drags on it into calls on the editors.
 * Showing and persisting a document go straight to quarrow.editors, while closing goes through a
 * command. The tab is a drag source, which carries its editor and index, and also a drop target
 * for other tabs. useTabDragAndDrop registers both on the drawn element and gives back the side on
 * which a drop would land, which becomes a class name.
 */
import { draggable, dropTargetForElements } from '@atlaskit/pragmatic-drag-and-drop/adapter/element-adapter';
import { type KeyboardEvent, type MouseEvent, useEffect, useRef, useState } from 'react';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { openContextMenu } from '../menus/openMenu';
import { getDropSide, type Side } from './getDropSide';
import { isDraggedTab, moveTab, type TabPlace } from './moveTab';

interface Props {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  place: TabPlace;
  isActive: boolean;
  /**
   * EditorTabs passes true just for the active tab, and only while the editor itself counts as
   * focused. The active tab of another editor has isActive alone.
   */
  isFocused: boolean;
  isRelated: boolean;
  focusContent(): void;
}

/** Letters that a tab always has room for. */
const shortName = 16;

export function EditorTab({ quarrow, editorDocument, place, isActive, isFocused, isRelated, focusContent }: Props) {
  const { icon, label, isTemporary, hasUnsavedChanges } = editorDocument;
  const Icon = quarrow.icons.getComponent();
  const { element, dropSide } = useTabDragAndDrop(quarrow, place);
  const modifiers = {
    active: isActive,
    focused: isFocused,
    long: label.length > shortName,
    temporary: isTemporary,
    edited: hasUnsavedChanges,
    related: isRelated,
    'drop-before': dropSide === 'before',
    'drop-after': dropSide === 'after',
  };
  // Each modifier that holds gives one class: an active tab with unsaved changes gets
  // editor-tab--active and editor-tab--edited.
  const classNames = Object.entries(modifiers).flatMap(([name, holds]) => (holds ? [`editor-tab--${name}`] : []));

  const show = () => quarrow.editors.focusOrOpenEditorDocument(editorDocument);
  const close = (event: KeyboardEvent | MouseEvent) => {
    // The close button lies inside the tab. Without this its click would go on to the tab's
    // onClick and show the very document that is being closed.
    event.stopPropagation();
    void quarrow.commands.executeCommand('std.editor.closeEditorDocument', [editorDocument]);
  };
  const onKeyDown = (event: KeyboardEvent) => {
    // Keys pressed on the close button bubble up to here. They belong to the button, where Enter
    // is a click.
    if (event.target !== event.currentTarget) return;
    if (event.key === 'Delete') close(event);
    if (event.key !== 'Enter' && event.key !== ' ') return;
    // Space could scroll otherwise, and since focusContent moves the focus while the key is still
    // being handled, its character could end up in the document.
    event.preventDefault();
    event.stopPropagation();
    show();
    focusContent();
  };
  return (
    <div
      ref={element}
      role="tab"
      tabIndex={isActive ? 0 : -1}
      aria-selected={isActive}
      className={['editor-tab', ...classNames].join(' ')}
      title={label}
      onClick={() => {
        show();
        focusContent();
      }}
      onDoubleClick={() => quarrow.editors.persistEditorDocument(editorDocument)}
      onAuxClick={(event) => event.button === 1 && close(event)}
      onContextMenu={(event) => openContextMenu(event, 'std/editor/editor-tab', [editorDocument])}
      onKeyDown={onKeyDown}
    >
      <span className="editor-tab__icon">{icon && <Icon id={icon} />}</span>
      <span className="editor-tab__label">{label}</span>
      <button
        type="button"
        tabIndex={-1}
        className="editor-tab__close"
        title={hasUnsavedChanges ? 'Has unsaved changes' : 'Close'}
        onClick={close}
      >
        <i className={hasUnsavedChanges ? 'mdi mdi-circle' : 'mdi mdi-window-close'} />
      </button>
    </div>
  );
}

function useTabDragAndDrop({ editors }: Halvek, { editorId, index }: TabPlace) {
  const element = useRef<HTMLDivElement>(null);
  const [dropSide, setDropSide] = useState<Side | null>(null);
  useEffect(() => {
    const tab = element.current!;
    // A drag carries the tab's place and not its document. The effect therefore has to run again
    // when the index changes, or a later drag would name the wrong tab.
    const endDrag = draggable({ element: tab, getInitialData: () => ({ type: 'editor-tab', editorId, index }) });
    const endDrop = dropTargetForElements({
      element: tab,
      canDrop: ({ source }) => isDraggedTab(source.data),
      onDrag: ({ location }) => setDropSide(getDropSide(tab, location.current.input, 'x')),
      onDragLeave: () => setDropSide(null),
      onDrop: ({ source, location }) => {
        setDropSide(null);
        const side = getDropSide(tab, location.current.input, 'x');
        // The index says before which tab the dragged one goes: on the tab with index 2, the side
        // 'after' passes 3 and the other side 2.
        if (isDraggedTab(source.data)) moveTab(editors, source.data, editorId, side === 'after' ? index + 1 : index);
      },
    });
    return () => {
      endDrag();
      endDrop();
    };
  }, [editors, editorId, index]);
  return { element, dropSide };
}
