/*
 * Gives panes their two boxes, an outer one and one for the content.
 */
import type { ReactNode, Ref } from 'react';

/** The outer box of a pane. */
export function PaneInner({ classNames, children }: { classNames?: string; children?: ReactNode }) {
  return <div className={classNames ? `pane__inner ${classNames}` : 'pane__inner'}>{children}</div>;
}

/**
 * `htmlRef` hands the owner the content's DOM element itself.
 */
export function PaneContentContainer({ htmlRef, children }: { htmlRef?: Ref<HTMLDivElement>; children?: ReactNode }) {
  return (
    <div ref={htmlRef} className="pane__content">
      {children}
    </div>
  );
}
