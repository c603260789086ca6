/*
 * Draws a clickable row with an icon, a label and a chevron. The row is one button, unless the
 * icon has an action of its own; then icon and text become two buttons side by side.
 */
import './elementRow.css';
import type { MouseEvent, ReactNode } from 'react';

interface Props {
  icon?: ReactNode;
  label: ReactNode;
  sublabel?: string;
  title?: string;
  onClick(event: MouseEvent): void;
  /** Makes the icon a button of its own. */
  iconButton?: { label: string; title?: string; onClick(): void };
}

/** Leads to an element of the diagram, or to what became of it. */
export function ElementRow({ icon, label, sublabel, title, onClick, iconButton }: Props) {
  // Shared by both layouts, so the text looks the same in each.
  const content = (
    <>
      <span className="pane-item__label">
        {label}
        {sublabel && <span className="pane-item__sublabel">{sublabel}</span>}
      </span>
      <i className="far fa-chevron-right pane-item__options-icon" />
    </>
  );
  // HTML forbids a button inside a button, so the second layout uses a plain box around the two.
  // There `title` and `onClick` belong to the text alone.
  if (!iconButton) {
    return (
      <button type="button" className="pane-item pane-item--hoverable element-row" title={title} onClick={onClick}>
        {icon}
        {content}
      </button>
    );
  }
  return (
    <div className="pane-item pane-item--hoverable">
      <button type="button" aria-label={iconButton.label} title={iconButton.title} onClick={iconButton.onClick}>
        {icon}
      </button>
      <button type="button" className="element-row__link" title={title} onClick={onClick}>
        {content}
      </button>
    </div>
  );
}
