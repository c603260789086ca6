/** The classes that give an editor of several lines its height. */
export const getTextareaClass = ({ size, className }: { size?: string; className?: string }): string =>
  ['pane__textarea', size && `pane__textarea--${size}`, className].filter(Boolean).join(' ');
