/*
 * Builds pane forms from simple draw or text functions by widening the PaneContext they receive.
 * ofRecord adds the selected record, and ofInstance adds the flow node, its chosen instance and
 * its diagram element through readInstance. The text variants build on textPane, which draws a
 * read-only editor.
 */
import type { ReactNode } from 'react';
import { assertNotNull } from '../../../../base/assertNotNull';
import { MultiLineCodeEditor } from '../../../../components/code-editor/MultiLineCodeEditor';
import type { FlowNodeInstance } from '../../../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../../../engine-client/records/ProcessInstance';
import type { FlowNodeFields } from '../../../engine-core/shared/panes/FlowNodeFields';
import type { DiagramPaneContext, PaneForm as Form } from '../../../engine-core/shared/panes/registerPaneTable';
import type { OpenableText } from '../../../engine-core/shared/panes/TextBlock';
import type { EngineDebuggerDocumentModel } from '../../document/EngineDebuggerDocumentModel';
import { assertIsFlowNode, type DebuggerSelectionRecord, type FlowNodeRecord } from '../../engineAdapter/DebuggerSelectionRecord';

export interface PaneContext extends DiagramPaneContext {
  model: EngineDebuggerDocumentModel;
  processInstance: ProcessInstance;
}

export type PaneForm = Form<PaneContext>;

interface RecordContext<Type> extends PaneContext {
  /**
   * Picks from the union of records the one whose type field matches, so draw functions can read
   * its fields without casts.
   */
  record: Extract<DebuggerSelectionRecord, { type: Type }>;
}

export interface InstanceContext extends PaneContext {
  record: FlowNodeRecord;
  /** The chosen one. */
  instance: FlowNodeInstance;
  /** The flow node as the deployed diagram defines it; without any field when the diagram lacks it. */
  element: Partial<FlowNodeFields>;
}

type Draw<Context> = (context: Context) => ReactNode;

/** For the only selected element, which is of this type. */
export const ofRecord = <Type extends DebuggerSelectionRecord['type']>(_type: Type, draw: Draw<RecordContext<Type>>): PaneForm => ({
  // The type argument serves the compiler alone and is not compared at run time. The form must
  // therefore be used just where the first selected element really has that type.
  draw: (context) => draw({ ...context, record: context.model.selectedElements[0] as RecordContext<Type>['record'] }),
});

/** For the chosen instance of the selected flow node. */
export const ofInstance = (draw: Draw<InstanceContext>): PaneForm => ({ draw: (context) => draw(readInstance(context)) });

interface TextPaneOptions {
  size?: 'medium' | 'tall';
  htmlId?: string;
}

/**
 * The same getText is exposed on the form and called by draw, so the text shown and the text
 * offered elsewhere come from one source. Options may be left out; the size is then tall.
 */
export const textPane = (getText: (context: PaneContext) => OpenableText, { size = 'tall', htmlId }: TextPaneOptions = {}): PaneForm => ({
  getText,
  draw(context) {
    const { text, language } = getText(context);
    return (
      <MultiLineCodeEditor
        quarrow={context.quarrow}
        htmlId={htmlId}
        size={size}
        fontSize={12}
        readOnly
        language={language}
        initialValue={text}
      />
    );
  },
});

/**
 * Reads the instance afresh on each call, so getText is subject to the same preconditions as draw.
 */
export const textPaneOfInstance = (getText: (context: InstanceContext) => OpenableText, options?: TextPaneOptions): PaneForm =>
  textPane((context) => getText(readInstance(context)), options);

/**
 * Expects a flow node as the first selected element, with an instance chosen for it, and throws
 * otherwise through the assertions. Their order matters: the first narrows the record to a flow
 * node, which the lookup of the instance requires.
 */
function readInstance(context: PaneContext): InstanceContext {
  const { model } = context;
  const record = model.selectedElements[0]!;
  assertIsFlowNode(record);
  const instance = model.choice.getSelectedFlowNodeInstanceByFlowNode(record);
  assertNotNull(instance, 'flowNodeInstance');
  // A flow node that the deployed diagram lacks gets an empty object, so forms can destructure
  // element without a check and find undefined fields.
  return { ...context, record, instance, element: record.flowNodeModel ?? {} };
}
