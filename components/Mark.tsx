/**
 * Draws small symbols as inline SVG, each from a single path looked up by name. An entry of the
 * table holds all attributes of its path, and the component spreads them onto the element. Filled
 * and outlined drawings thus need no separate code. All of them take the colour of the surrounding
 * text and are hidden from screen readers, so a label has to come from elsewhere.
 */
const filled = { fill: 'currentColor' };
/**
 * Without "as const" the line join would be typed as any string, which the path element does not
 * accept.
 */
const line = { fill: 'none', stroke: 'currentColor', strokeLinejoin: 'round' } as const;

/**
 * The keys are also the names the component accepts, so a new entry can be used at once.
 * Coordinates have to fit the view box of 16 by 16. The even-odd rule in one entry turns its inner
 * diamond into a hole.
 */
const marks = {
  product: {
    ...filled,
    d: 'M4.5 1h7A3.5 3.5 0 0 1 15 4.5V7h-3.75L8 3.75 4.75 7H1V4.5A3.5 3.5 0 0 1 4.5 1zM1 9h3.75L7 11.25V15H4.5A3.5 3.5 0 0 1 1 11.5zM15 9h-3.75L9 11.25V15h2.5a3.5 3.5 0 0 0 3.5-3.5z',
  },
  engine: {
    ...filled,
    d: 'M7.2 1.2a1.6 1.6 0 0 1 1.6 0l4.9 2.8a1.6 1.6 0 0 1 .8 1.4V7h-3.25L8 3.75 4.75 7H1.5V5.4a1.6 1.6 0 0 1 .8-1.4zM7.2 14.8a1.6 1.6 0 0 0 1.6 0l4.9-2.8a1.6 1.6 0 0 0 .8-1.4V9h-3.25L8 12.25 4.75 9H1.5v1.6a1.6 1.6 0 0 0 .8 1.4z',
  },
  'engine-line': {
    ...line,
    d: 'M7.25 1.45a1.5 1.5 0 0 1 1.5 0l4.5 2.6a1.5 1.5 0 0 1 .75 1.3v5.3a1.5 1.5 0 0 1-.75 1.3l-4.5 2.6a1.5 1.5 0 0 1-1.5 0l-4.5-2.6a1.5 1.5 0 0 1-.75-1.3v-5.3a1.5 1.5 0 0 1 .75-1.3zM2 8h3M11 8h3M8 5l3 3-3 3-3-3z',
  },
  authority: {
    ...filled,
    d: 'M7.4 1.1a1.7 1.7 0 0 1 1.2 0l4.3 1.6A1.7 1.7 0 0 1 14 4.3v3.2c0 3.4-1.9 5.9-5 7.3v-4.55L11.25 8 8 4.75 4.75 8 7 10.25v4.55c-3.1-1.4-5-3.9-5-7.3V4.3a1.7 1.7 0 0 1 1.1-1.6z',
  },
  'authority-line': {
    ...line,
    d: 'M7.5 1.7a1.5 1.5 0 0 1 1 0l4 1.5a1.5 1.5 0 0 1 1 1.4v3c0 3.2-2 5.6-5.5 6.9-3.5-1.3-5.5-3.7-5.5-6.9v-3a1.5 1.5 0 0 1 1-1.4zM8 5l2.5 2.5L8 10 5.5 7.5zM8 10v4.5',
  },
  assistant: {
    ...filled,
    fillRule: 'evenodd',
    d: 'M4.5 1h7A3.5 3.5 0 0 1 15 4.5V9a3.5 3.5 0 0 1-3.5 3.5H8l-3.3 2.9a.42.42 0 0 1-.7-.32v-2.62A3.5 3.5 0 0 1 1 9V4.5A3.5 3.5 0 0 1 4.5 1zM8 3.5 4.75 6.75 8 10l3.25-3.25z',
  },
  'assistant-line': {
    ...line,
    d: 'M4.5 1.5h7a3 3 0 0 1 3 3V9a3 3 0 0 1-3 3H7.8l-3.3 2.8V12a3 3 0 0 1-3-3V4.5a3 3 0 0 1 3-3zM8 4l2.75 2.75L8 9.5 5.25 6.75z',
  },
} as const;

/** The drawings that stand for the product, an engine, an authority and the assistant, as large as the text around them. */
export function Mark({ name, size = '1em' }: { name: keyof typeof marks; size?: number | string }) {
  return (
    <svg width={size} height={size} viewBox="0 0 16 16" aria-hidden="true">
      <path {...marks[name]} />
    </svg>
  );
}
