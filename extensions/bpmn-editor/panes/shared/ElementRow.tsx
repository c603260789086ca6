/*
 * Draws a clickable row with an icon, a label and an optional second label, and leaves it to the
 * caller what a click does.
 */
import './elementRow.css';
import type { ReactNode } from 'react';

interface Props {
  icon?: ReactNode;
  label: ReactNode;
  sublabel?: string;
  title?: string;
  onClick(): void;
}

/** Leads to an element of the diagram. */
export function ElementRow({ icon, label, sublabel, title, onClick }: Props) {
  // The explicit type keeps a click from submitting a surrounding form.
  return (
    <button type="button" className="pane-item pane-item--hoverable element-row" title={title} onClick={onClick}>
      {icon}
      <span className="pane-item__label">
        {label}
        {sublabel && <span className="pane-item__sublabel">{sublabel}</span>}
      </span>
      <i className="far fa-chevron-right pane-item__options-icon" />
    </button>
  );
}
