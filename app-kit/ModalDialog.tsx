import './modalDialog.css';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { joinClassNames } from './joinClassNames';

interface Props {
  /** Left out by owners that draw the dialog only while it is open. */
  isOpen?: boolean;
  /** The user has dismissed the dialog with Escape or a click beside it. */
  onClose(): void;
  className?: string;
  title?: string;
  footer?: ReactNode;
  children: ReactNode;
}

export function ModalDialog({ isOpen = true, onClose, className, title, footer, children }: Props) {
  const dialog = useRef<HTMLDialogElement>(null);
  useLayoutEffect(() => {
    if (isOpen) dialog.current!.showModal();
    else dialog.current!.close();
  }, [isOpen]);
  // at the end of the page: a diagram would take the keys and the wheel of what is drawn in its overlays
  return createPortal(
    <dialog
      ref={dialog}
      aria-label={title}
      closedby="any"
      className={joinClassNames('app-sdk-dialog', className)}
      onClose={() => isOpen && onClose()}
    >
      {title && <header className="app-sdk-dialog__title">{title}</header>}
      <div className="app-sdk-dialog__body">{children}</div>
      {footer && <footer className="app-sdk-dialog__footer">{footer}</footer>}
    </dialog>,
    document.body,
  );
}
