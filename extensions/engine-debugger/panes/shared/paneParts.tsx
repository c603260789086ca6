/*
 * Draws the two halves of a debugger pane, its content and its text buttons, from the form that
 * stands under the pane's name. Both start with readContext and draw nothing when it finds no
 * context.
 */
import { PaneContentContainer } from '../../../../components/panes/PaneInner';
import type { PaneProps } from '../../../../workbench/panes/PaneProvider';
import { isDebuggerDocument } from '../displayTests';
import { paneForms } from '../paneForms';
import { type PaneName, paneTable } from '../paneTable';
import type { PaneContext, PaneForm } from './PaneForm';
import { TextButtons } from './TextButtons';

interface Props extends PaneProps {
  name: PaneName;
}

export function PaneContent({ name, ...props }: Props) {
  const context = readContext(name, props);
  return context && <PaneContentContainer>{paneForms[name].draw(context)}</PaneContentContainer>;
}

export function PaneTextButtons({ name, ...props }: Props) {
  const { getText }: PaneForm = paneForms[name];
  // A form without getText leaves the context undefined, so no buttons are drawn and the display
  // test is not run for them.
  const context = getText && readContext(name, props);
  return context && <TextButtons {...context} text={getText(context)} />;
}

/** Null while there is nothing to draw from: also when the selection has changed since this drawing began. */
function readContext(name: PaneName, { quarrow, editorDocument, editorDocumentModel: model }: PaneProps): PaneContext | null {
  // The document check has to come first, since the display test and the lines below use the model
  // as a debugger's.
  if (!editorDocument || !isDebuggerDocument(editorDocument, model) || !paneTable[name][1](editorDocument, model)) return null;
  const { processInstance } = model;
  return processInstance && { quarrow, editorDocument, model, processInstance };
}
