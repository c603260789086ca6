import type { Halvek } from '../../../workbench/Halvek';

interface Props {
  quarrow: Halvek;
  /** The text may hold expressions between "${" and "}"; otherwise it is one expression as a whole. */
  requiresInterpolation?: boolean;
  title?: string;
  className?: string;
}

const helpUri = 'help://bpmn/runtime_expressions';

/** Stands at a text that the engine evaluates. */
export function RuntimeExpressionsHintLink({ quarrow, requiresInterpolation = true, title, className }: Props) {
  return (
    <button
      type="button"
      tabIndex={-1} // it stands between the fields, and Tab leads from one to the next
      className={['runtime-expressions-hint', className].filter(Boolean).join(' ')}
      title={title ?? 'Supports Runtime Expressions'}
      onClick={(event) => {
        event.preventDefault(); // the label around it would focus its field
        const command = event.shiftKey ? 'std.editor.openDocumentToTheSide' : 'std.editor.focusOrOpenDocument';
        quarrow.commands.executeCommand(command, [helpUri]);
      }}
    >
      {/* biome-ignore lint/suspicious/noTemplateCurlyInString: this is what the user reads */}
      {requiresInterpolation ? '${}' : 'x.y'}
    </button>
  );
}

/** The content of a field's label. */
export function RuntimeExpressionsHintLabel({ label, ...hint }: Props & { label: string }) {
  return (
    <>
      {label} <RuntimeExpressionsHintLink {...hint} className="float-right" />
    </>
  );
}
