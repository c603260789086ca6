/** The text of a button: its label, or one made from its answer ("copy_and_close" reads "Copy And Close"). */
export function getActionLabel(label: string | undefined, answer: string): string {
  if (label) return label;
  const [first = '', ...others] = answer.split('_').map((part) => part.charAt(0).toUpperCase() + part.slice(1));
  return `${first} ${others.join(' ').replaceAll('-', ' ')}`.trim();
}
