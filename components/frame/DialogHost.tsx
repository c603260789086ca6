/*
 * Shows the dialog that the dialog service holds at the moment, and draws again when one opens,
 * closes or was validated. While one is open, the rest of the window is inert. Focus goes into the
 * host unless something in the dialog has it already, and the host remembers the last focused
 * field to lead typing back there. The dialog component itself is imported apart from this module
 * and also requested when the window is idle.
 */
import { useEffect, useLayoutEffect, useRef } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { loadView, useLoadWhenIdle } from '../loadView';
import { useEvent } from '../useEvent';
import { WorkbenchContextProvider } from '../WorkbenchContextProvider';
import { useReturnFocus } from './useReturnFocus';

/**
 * One function for both uses below, so that loading ahead fetches the same module that the first
 * dialog needs.
 */
const loadDialog = async () => (await import('../dialogs/Dialog')).Dialog;
const Dialog = loadView(loadDialog);

/** Lays the active dialog over the window, which takes neither clicks nor the focus meanwhile. */
export function DialogHost({ quarrow }: { quarrow: Halvek }) {
  useEvent(quarrow.dialog, 'EVENT_OPEN_DIALOG');
  useEvent(quarrow.dialog, 'EVENT_CLOSE_DIALOG');
  useEvent(quarrow.dialog, 'EVENT_VALIDATED_DIALOG');
  useLoadWhenIdle(loadDialog);
  const { dialog, validationResult } = quarrow.dialog.getViewData();
  const isOpen = dialog !== null;
  const host = useRef<HTMLDivElement>(null);
  const lastField = useRef<HTMLElement>(null);

  // A layout effect, so the window is inert before the dialog is painted. It depends on `isOpen`
  // and not on the dialog: when one dialog follows another directly, nothing is released in
  // between.
  useLayoutEffect(() => {
    if (!isOpen) return;
    // The list is taken once, so the cleanup frees the same elements that were made inert, even if
    // the page has changed since.
    const rest = document.querySelectorAll('.halvek > :is(.menu-bar, .app-layout, .status-bar), .mdxeditor-popup-container');
    for (const element of rest) element.toggleAttribute('inert', true);
    return () => {
      for (const element of rest) element.toggleAttribute('inert', false);
    };
  }, [isOpen]);
  useReturnFocus(quarrow, quarrow.dialog, 'EVENT_OPEN_DIALOG', isOpen);
  useEffect(() => {
    // a dialog without a field or default button hears the Escape key too
    if (dialog && !host.current?.contains(document.activeElement)) host.current?.focus();
  }, [dialog]);

  // Has to stay below the hooks, which React must meet in the same order whether or not a dialog
  // is open.
  if (!dialog) return null;
  return (
    <div
      ref={host}
      className="dialog-host kbm-dialog"
      role="dialog"
      aria-modal="true"
      aria-labelledby="dialog-name"
      tabIndex={-1}
      onFocus={({ target, currentTarget }) => {
        if (target !== currentTarget) lastField.current = target; // a click beside the fields lets text be selected
      }}
      onKeyDown={({ target, currentTarget, ctrlKey, metaKey }) => {
        // The host itself has the focus after such a click. A key then returns to the last field,
        // but with Ctrl or Cmd the focus stays, so that selected text can be copied.
        if (target === currentTarget && !ctrlKey && !metaKey) lastField.current?.focus();
      }}
    >
      <WorkbenchContextProvider value={quarrow}>
        <Dialog
          key={dialog.id}
          options={dialog.options}
          responseCallback={dialog.responseCallbackFn}
          iconComponent={quarrow.icons.getComponent()}
          validationResult={validationResult ?? undefined}
        />
      </WorkbenchContextProvider>
    </div>
  );
}
