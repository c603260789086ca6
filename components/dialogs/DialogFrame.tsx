import type { ReactNode } from 'react';

interface Props {
  title?: string;
  className?: string;
  /** Without it there is no close button. */
  close?: () => void;
  children: ReactNode;
  footer?: ReactNode;
}

export function DialogFrame({ title, className, close, children, footer }: Props) {
  return (
    <div
      className={className ? `modal-dialog ${className}` : 'modal-dialog'}
      role="document"
      // the keys of an open select are its own: Escape closes the list and not the dialog
      onKeyDown={(event) => event.target instanceof HTMLOptionElement && event.stopPropagation()}
    >
      <div className="modal-content">
        <div className="modal-content__inner">
          <div className="modal-header">
            <div id={title && 'dialog-name'} className="modal-title">
              {title}
            </div>
            {close && (
              <button type="button" className="close" title="Close" onClick={close}>
                <i className="mdi mdi-window-close" />
              </button>
            )}
          </div>
          {/* a message without a title is called by its text */}
          <div id={title ? undefined : 'dialog-name'} className="modal-body">
            {children}
          </div>
          {footer && <div className="modal-footer">{footer}</div>}
        </div>
      </div>
    </div>
  );
}
