/** With Ctrl or Cmd. The component would indent an open text, save and export in its own way, and clear whichever board was opened last. */
const workbenchKeys = ['tab', 'shift+tab', 'shift+e', 'shift+s', 'backspace', 'delete', 'shift+backspace', 'shift+delete'];

/** Keeps from the component what is meant for the workbench, though it happens on the board. */
export function shareInput(board: HTMLElement): void {
  const passOn = (event: Event, copy: Event) => {
    event.stopPropagation();
    if (!board.parentElement!.dispatchEvent(copy)) event.preventDefault();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Escape') closeHelp();
    if (!event.ctrlKey && !event.metaKey) return;
    if (event.target instanceof HTMLTextAreaElement) keepWriting(event.target, board);
    const key = `${event.shiftKey ? 'shift+' : ''}${event.key.toLowerCase()}`;
    if (workbenchKeys.includes(key)) passOn(event, new KeyboardEvent(event.type, event));
  };
  const onDrop = (event: DragEvent) => {
    const file = event.dataTransfer?.files[0];
    const isPicture = file?.type.startsWith('image/');
    if (file && !isPicture) passOn(event, new DragEvent(event.type, event)); // another board would replace this one
  };
  board.addEventListener('keydown', onKeyDown, { capture: true });
  board.addEventListener('pointerover', pointTo); // a board that opens under a resting pointer has heard of no movement
  board.addEventListener('paste', () => pointToBoard(board), { capture: true });
  board.addEventListener('drop', onDrop, { capture: true });
}

/** The component pastes where the pointer is: nothing when that is on a tab, and out of sight when it is on another board. */
function pointToBoard(board: HTMLElement): void {
  const canvas = board.querySelector('canvas.interactive')!;
  if (canvas.matches(':hover')) return;
  const { x, y, width, height } = canvas.getBoundingClientRect();
  pointTo({ clientX: x + width / 2, clientY: y + height / 2 });
}

const pointTo = ({ clientX, clientY }: { clientX: number; clientY: number }) =>
  document.dispatchEvent(new PointerEvent('pointermove', { clientX, clientY }));

/** It would get the focus by its links to web sites, which are hidden, and hears of the key only then. */
function closeHelp(): void {
  document.querySelector<HTMLElement>('.HelpDialog .Modal__background')?.click();
}

/** The workbench takes the focus for a moment to have all that was typed. A text would end with that, and the next letters choose tools. */
function keepWriting(text: HTMLTextAreaElement, board: HTMLElement): void {
  const { onblur } = text;
  if (!onblur) return; // Ctrl itself was a key too
  text.onblur = null;
  setTimeout(() => {
    text.onblur = onblur;
    const isGone = !board.contains(text); // with the document, which the key has closed
    if (!isGone && document.activeElement === text) return;
    try {
      onblur.call(text, new FocusEvent('blur'));
    } catch (error) {
      if (!isGone) throw error; // else it has ended what it listens to, and fails for want of the board
    }
  });
}
