/** A board can hold whole pages, of whoever made it. The component would load them into frames, and they could lead anywhere from there. */
export function emptyFrames(board: HTMLElement): void {
  const empty = () => {
    for (const frame of board.querySelectorAll<HTMLIFrameElement>('iframe[srcdoc]')) {
      frame.removeAttribute('srcdoc');
      frame.inert = true; // or the next keys would end in it
      frame.replaceWith(frame); // ends what has begun to load
    }
  };
  new MutationObserver(empty).observe(board, { childList: true, subtree: true, attributeFilter: ['srcdoc'] });
}
