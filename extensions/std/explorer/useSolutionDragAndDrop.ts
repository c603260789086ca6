/*
 * Lets entries of the solution's tree be dragged to another folder and files from other programs
 * be dropped into it. The drag start stores the URIs as JSON under a data type of its own; drag
 * over recognises a move by that type, and the drop reads the URIs back and hands them on with the
 * folder under the pointer. The highlighted element is held in a ref that only `mark` changes, so
 * that one element at most carries the class.
 */
import { type DragEvent, type PointerEvent, useRef } from 'react';
import type { Halvek } from '../../../workbench/Halvek';
import { copyDroppedFiles, moveDroppedElements } from '../solution/dropElements';
import { getSelectedUris } from '../solution/solutionTree';

const dataType = 'application/x-quarrow-elements';
const overClass = 'treeview__entry--over';

/** Handlers for the element around the solution's tree: elements move to where they are dropped, and files of other programs are copied. */
export function useSolutionDragAndDrop(halvek: Halvek) {
  // A ref and not state: the class is set directly on the DOM, and moving the pointer over the
  // tree causes no render.
  const marked = useRef<Element>(null);
  const mark = (element: Element | null) => {
    if (element === marked.current) return;
    marked.current?.classList.remove(overClass);
    element?.classList.add(overClass);
    marked.current = element;
  };
  return {
    onPointerDown({ target }: PointerEvent) {
      const row = findRow(target);
      // The browser looks for a draggable element when the drag begins, so the row must have been
      // made one by the press before it.
      if (row) row.draggable = true;
    },
    onDragStart({ target, dataTransfer }: DragEvent) {
      const uri = findRow(target)?.dataset.pathId;
      if (!uri) return;
      const selected = getSelectedUris(halvek);
      // With a and b selected, dragging b takes both along, while dragging c takes only c and
      // leaves the selection out of it.
      dataTransfer.setData(dataType, JSON.stringify(selected.includes(uri) ? selected : [uri]));
      dataTransfer.effectAllowed = 'move';
    },
    onDragOver(event: DragEvent<HTMLElement>) {
      const { currentTarget, dataTransfer, target } = event;
      // Until the drop the browser reveals only the types and not the data, so the type alone has
      // to tell a move from a copy.
      const isMove = dataTransfer.types.includes(dataType);
      if (!isMove && !dataTransfer.types.includes('Files')) return;
      // Without this the browser refuses the drop, and `onDrop` would not be called.
      event.preventDefault();
      dataTransfer.dropEffect = isMove ? 'move' : 'copy';
      // The solution's own folder may have no row, and then the whole tree is highlighted.
      mark(findRowOfFolder(currentTarget, getFolderUri(halvek, target)) ?? currentTarget.querySelector('.treeview'));
    },
    onDragLeave({ currentTarget, relatedTarget }: DragEvent) {
      // The event also fires between elements inside the tree. `relatedTarget` is the one being
      // entered, or null outside the window, which counts as having left.
      if (!currentTarget.contains(relatedTarget as Node | null)) mark(null);
    },
    onDrop(event: DragEvent) {
      event.preventDefault();
      mark(null);
      const { dataTransfer, target } = event;
      const folderUri = getFolderUri(halvek, target);
      const elements = dataTransfer.getData(dataType);
      // The items can be read only while the event is handled, so they are collected before the
      // asynchronous copying starts. Items that are neither an entry nor a file become an empty
      // array, which `flatMap` drops.
      const entries = [...dataTransfer.items].flatMap((item) => item.webkitGetAsEntry() ?? item.getAsFile() ?? []);
      if (elements) void moveDroppedElements(halvek, JSON.parse(elements), folderUri);
      else if (entries.length > 0) void copyDroppedFiles(halvek, entries, folderUri);
    },
  };
}

const findRow = (target: EventTarget) => (target as Element).closest<HTMLElement>('.treeview__entry');

/**
 * A URI can contain characters that mean something in a selector, hence the escaping.
 */
const findRowOfFolder = (tree: Element, uri: string) => tree.querySelector(`.treeview__entry[data-path-id="${CSS.escape(uri)}"]`);

/** That of a file is the folder in which it lies, and that of the empty space below the tree the solution's. */
function getFolderUri({ files, solution }: Halvek, target: EventTarget): string {
  const row = findRow(target);
  const uri = row?.dataset.pathId;
  if (!uri) return solution.getSolution()!.baseUri;
  return row.classList.contains('treeview__entry--file') ? files.getUriForFilename(files.getContainingDirectory(uri)) : uri;
}
