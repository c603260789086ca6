/*
 * Draws the find box of one document and steps through its hits. Whether it shows and when it
 * wants the focus is kept in a mediator, one for each uri, which is looked up on every render. A
 * typed phrase goes through the mediator into the metadata, and the hits come in from the
 * component around the box.
 */
import { useEffect, useRef } from 'react';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { useEvent } from '../useEvent';
import { InlineSearchMediator } from './InlineSearchMediator';

export interface SearchHits {
  count: number;
  /** Of the one that is shown. */
  index: number;
  show(index: number): void;
}

interface Props {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  /** Null while nothing is searched for. */
  hits: SearchHits | null;
}

/** A document that can be searched draws this inside its content; the find command shows it. */
export function InlineSearch({ quarrow, editorDocument: { uri, metadata }, hits }: Props) {
  const mediator = quarrow.views.getOrRegisterById(`std/inline-search:${uri}`, () => new InlineSearchMediator(quarrow.editors, uri));
  useEvent(mediator, 'EVENT_INLINE_SEARCH_UPDATED');
  const { visible, focusCount } = mediator.getViewData();
  const input = useRef<HTMLInputElement>(null);
  const lastFocus = useRef(focusCount); // a document that is shown again keeps the focus where it was
  useEffect(() => {
    // A count and not a flag, so that the find command can focus a box that is already open. By
    // the time this runs the input is drawn, since showAndFocus sets visibility and count
    // together.
    if (focusCount === lastFocus.current) return;
    lastFocus.current = focusCount;
    input.current?.focus();
    input.current?.select();
  }, [focusCount]);
  if (!visible) return null;
  const close = () => {
    // This has to come before hide, which takes away the input from which the document is found.
    input.current?.closest<HTMLElement>('.editor__document')?.focus();
    mediator.hide();
  };
  // Fills the input just when it appears; after that the input keeps its own text.
  const { phrase = '' } = (metadata.searchQuery ?? {}) as { phrase?: string };
  return (
    <div className="inline-search kbm-editor-inline-search" data-uri={uri}>
      <input
        ref={input}
        className="form-control"
        aria-label="Find"
        defaultValue={phrase}
        onChange={(event) => mediator.search(event.currentTarget.value)}
        onKeyDown={(event) => {
          // With 5 hits, Enter on index 4 gives (4 + 1) % 5 = 0, the first. With Shift, index 0
          // gives (0 + 4) % 5 = 4, the last, without a negative remainder.
          if (event.key === 'Enter' && hits && hits.count > 0) hits.show((hits.index + (event.shiftKey ? hits.count - 1 : 1)) % hits.count);
          if (event.key !== 'Escape') return;
          event.stopPropagation();
          close();
        }}
      />
      <span className="inline-search__place" role="status" title="Enter shows the next one">
        {hits && (hits.count === 0 ? 'Not found' : `${hits.index + 1} of ${hits.count}`)}
      </span>
      <button type="button" className="pane-header__icon" title="Close" onClick={close}>
        <i className="mdi mdi-window-close" />
      </button>
    </div>
  );
}
