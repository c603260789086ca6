import { type KeyboardEvent, useRef } from 'react';

/** Letters that follow each other faster belong together. */
const pause = 800;

/** Gives the function that finds the row whose label begins with what is typed: -1 when the key is no letter or nothing matches. */
export function useTypeAhead(): (event: KeyboardEvent, labels: string[], currentIndex: number) => number {
  const typed = useRef({ text: '', time: 0 });
  return ({ key, ctrlKey, metaKey, altKey, timeStamp }, labels, currentIndex) => {
    const { text, time } = typed.current;
    const before = timeStamp - time < pause ? text : '';
    if (key.length !== 1 || ctrlKey || metaKey || altKey || (key === ' ' && !before)) return -1;
    const letter = key.toLowerCase();
    // the same letter again goes on to the next row
    const longer = before && before !== letter ? findLabel(labels, before + letter, currentIndex) : -1;
    typed.current = { text: longer < 0 ? letter : before + letter, time: timeStamp };
    return longer < 0 ? findLabel(labels, letter, currentIndex + 1) : longer;
  };
}

/** Begins at an index and goes round. */
function findLabel(labels: string[], beginning: string, first: number): number {
  for (let step = 0; step < labels.length; step++) {
    const index = (Math.max(first, 0) + step) % labels.length;
    if (labels[index]!.toLowerCase().startsWith(beginning)) return index;
  }
  return -1;
}
