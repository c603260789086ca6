export type Side = 'after' | 'before';

/** On which side of the element something would be inserted that is dropped at the pointer. */
export function getDropSide(element: Element, { clientX, clientY }: { clientX: number; clientY: number }, axis: 'x' | 'y'): Side {
  const { left, top, width, height } = element.getBoundingClientRect();
  return (axis === 'x' ? clientX - left > width / 2 : clientY - top > height / 2) ? 'after' : 'before';
}
