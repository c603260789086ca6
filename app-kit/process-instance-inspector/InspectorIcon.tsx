/**
 * Draws the icons of the inspector by name from a table of path data in a 16 by 16 box. The type
 * of the name comes from the keys of the table, so a new entry can be used at once and a misspelt
 * name does not compile.
 */
const paths = {
  bars: 'M3 4.5h10M3 8h10M3 11.5h10',
  check: 'm3.5 8.5 3 3 6-7',
  circularArrow: 'M3.9 4.6A5.3 5.3 0 1 1 2.7 8M3.9 1.8v2.9h2.9',
  cross: 'm4 4 8 8M12 4l-8 8',
  leftArrow: 'M13 8H4M7.5 4.5 4 8l3.5 3.5',
  list: 'M6.5 4.5H13M6.5 8H13M6.5 11.5H13M3 4.5h1M3 8h1M3 11.5h1',
  maximize: 'M9.5 2.5h4v4M6.5 13.5h-4v-4M13.5 2.5 9 7M2.5 13.5 7 9',
  minimize: 'M13 7H9V3M3 9h4v4M9 7l4.5-4.5M7 9l-4.5 4.5',
  refresh: 'M13 6.6A5.3 5.3 0 0 0 3.5 5M3 2.4v2.8h2.8M3 9.4A5.3 5.3 0 0 0 12.5 11M13 13.6v-2.8h-2.8',
  rightArrow: 'M3 8h9M8.5 4.5 12 8l-3.5 3.5',
  stop: 'M4.5 4.5h7v7h-7z',
};

/**
 * Hidden from screen readers, so whatever holds the icon has to bring its own label.
 */
export const InspectorIcon = ({ name }: { name: keyof typeof paths }) => (
  <svg className="app-sdk-inspector-icon" viewBox="0 0 16 16" aria-hidden="true">
    <path d={paths[name]} />
  </svg>
);
