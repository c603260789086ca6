/*
 * Connects a flow node text to TextBlock: describeText finds the named property in the context,
 * and the block displays it.
 */
import { TextBlock } from '../../../engine-core/shared/panes/TextBlock';
import { describeText } from './openableTexts';
import type { PaneContext } from './PaneForm';
import type { ElementContext, ElementTextName } from './texts';

interface Props {
  context: ElementContext & PaneContext;
  propertyName: ElementTextName;
  /**
   * Passed on as it is; when omitted, TextBlock receives undefined.
   */
  size?: 'medium' | 'small' | 'tall';
}

/** One of several texts in a pane. */
export function FlowNodeInstanceJsonPropertyBlock({ context, propertyName, size }: Props) {
  const { quarrow, editorDocument } = context;
  return <TextBlock quarrow={quarrow} editorDocument={editorDocument} text={describeText(context, propertyName)} size={size} />;
}
