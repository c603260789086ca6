/*
 * Draws a button that adds a shared class to that of its owner. Its explicit type keeps it from
 * submitting a form around it.
 */
import './commandPalette.css';
import type { ReactNode } from 'react';
import { joinClassNames } from '../joinClassNames';

interface Props {
  title: string;
  className?: string;
  onClick?(): void;
  children: ReactNode;
}

/** For overlays of diagrams. */
export function OverlayActionButton({ title, className, onClick, children }: Props) {
  return (
    <button type="button" title={title} className={joinClassNames(className, 'app-sdk-overlay-action-button')} onClick={onClick}>
      {children}
    </button>
  );
}
