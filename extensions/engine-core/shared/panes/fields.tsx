/*
 * Building blocks for panes: disabled inputs that show a value under a label, and a button styled
 * as a link that runs a workbench command. `fields` makes one `Field` for each entry of a record,
 * so the labels serve as React keys too.
 */
import type { ReactNode } from 'react';
import { PaneProperty } from '../../../../components/forms/PaneProperty';
import type { Halvek } from '../../../../workbench/Halvek';

interface FieldProps {
  label: string;
  /** In the line of the label. */
  link?: ReactNode;
  /**
   * Null and undefined both show as an empty text.
   */
  value?: string | null;
  htmlId?: string;
  /**
   * Masks the value, and gives up the multi-line form for it, since only a single-line input can
   * mask.
   */
  isSecret?: boolean;
}

/** A text to read. */
export function Field({ label, link, value, htmlId, isSecret }: FieldProps) {
  return (
    <PaneProperty
      type="text"
      disabled
      label={
        link ? (
          <>
            {label} {link}
          </>
        ) : (
          label
        )
      }
      value={value ?? ''}
      htmlId={htmlId}
      isMultiline={!isSecret}
      htmlAttributes={{ 'aria-label': label, type: isSecret ? 'password' : undefined }}
    />
  );
}

/** One field below the other, by their labels. */
export const fields = (values: Record<string, string | null | undefined>, htmlId?: string): ReactNode =>
  Object.entries(values).map(([label, value]) => <Field key={label} label={label} value={value} htmlId={htmlId} />);

interface CommandLinkProps {
  quarrow: Halvek;
  command: string;
  args: unknown[];
  children: ReactNode;
}

/**
 * The click handler is asked for at each click, not while drawing.
 */
export function CommandLink({ quarrow, command, args, children }: CommandLinkProps) {
  return (
    <button type="button" className="btn-link" onClick={(event) => quarrow.commands.getClickHandler()(command, args)(event)}>
      {children}
    </button>
  );
}
