/*
 * Shows an engine error as read-only JSON, with a checkbox that adds the stack. The checkbox state
 * feeds summarizeError, which builds the text anew on each render.
 */
import { useState } from 'react';
import { MultiLineCodeEditor } from '../../../../components/code-editor/MultiLineCodeEditor';
import { Checkbox } from '../../../../components/forms/Checkbox';
import type { EngineError } from '../../../../engine-client/records/queries';
import type { Halvek } from '../../../../workbench/Halvek';
import { toJson } from './texts';

export function ErrorSummary({ quarrow, error }: { quarrow: Halvek; error: EngineError }) {
  // The stack is left out until asked for.
  const [showsStack, setShowsStack] = useState(false);
  return (
    <>
      <MultiLineCodeEditor
        quarrow={quarrow}
        size="tall"
        fontSize={12}
        readOnly
        language="json"
        initialValue={summarizeError(error, showsStack)}
      />
      <Checkbox quarrow={quarrow} label="Show Stack" checked={showsStack} onChange={({ target }) => setShowsStack(target.checked)} />
    </>
  );
}

/** What is worth reading of an error. */
function summarizeError({ message, code, name, additionalInformation, stack }: EngineError, showsStack: boolean): string {
  // Missing additional information becomes an empty object, so toJson gets an object for it in
  // either case; the stack is instead passed as undefined while it is hidden.
  const details = additionalInformation ?? {};
  return toJson({ message, code, name, additionalInformation: details, stack: showsStack ? stack : undefined });
}
