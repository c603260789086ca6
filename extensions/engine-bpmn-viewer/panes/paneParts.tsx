/*
 * Draws the content and the text buttons of one pane, chosen by its name. Both components first
 * ask readContext for a context and draw nothing without one. Otherwise the entry of paneForms
 * under the same name turns that context into content, or into the text that the buttons work on.
 */
import { PaneContentContainer } from '../../../components/panes/PaneInner';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import { TextButtons } from '../../engine-core/shared/panes/TextButtons';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import type { PaneContext, PaneForm } from './PaneForm';
import { paneForms } from './paneForms';
import { type PaneName, paneTable } from './paneTable';

interface Props extends PaneProps {
  name: PaneName;
}

export function PaneContent({ name, ...props }: Props) {
  const context = readContext(name, props);
  // The key is the id of the first selected element, so selecting another one mounts the content
  // afresh and no local state carries over.
  return (
    context && <PaneContentContainer key={context.model.selectedElements[0]?.id}>{paneForms[name].draw(context)}</PaneContentContainer>
  );
}

export function PaneTextButtons({ name, ...props }: Props) {
  const { getText }: PaneForm = paneForms[name];
  // A form without getText leaves the context undefined, and no buttons are drawn.
  const context = getText && readContext(name, props);
  return context && <TextButtons {...context} text={getText(context)} />;
}

/** Null while there is nothing to draw from: also when the selection has changed since this drawing began. */
function readContext(name: PaneName, { quarrow, editorDocument, editorDocumentModel }: PaneProps): PaneContext | null {
  if (!editorDocument || !paneTable[name][1](editorDocument, editorDocumentModel, quarrow)) return null;
  const model = editorDocumentModel as unknown as RemoteBpmnViewerDocumentModel;
  const definition = model.processDefinition;
  return definition && { quarrow, editorDocument, model, definition };
}
