/*
 * Provides the building blocks for the viewer's panes. A pane form draws from a context holding
 * the model and a loaded definition; the wrappers here narrow that context to the selected
 * element, or to its flow node, before the pane's own draw function runs. Panes that consist of a
 * text get their form from a factory, which also describes the text so that it can be opened in a
 * tab.
 */
import type { ReactNode } from 'react';
import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import type { ProcessDefinition } from '../../engine-core/shared/ProcessDefinition';
import type { FlowNodeFields } from '../../engine-core/shared/panes/FlowNodeFields';
import type { DiagramPaneContext, PaneForm as Form } from '../../engine-core/shared/panes/registerPaneTable';
import type { OpenableText } from '../../engine-core/shared/panes/TextBlock';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import type { SelectedElementRecord } from '../document/SelectedElementRecord';
import { PROPERTY_FRAGMENT_TYPE } from '../documentTypes';
import { readText, type TextName } from './texts';

export interface PaneContext extends DiagramPaneContext {
  model: RemoteBpmnViewerDocumentModel;
  definition: ProcessDefinition;
}

export type PaneForm = Form<PaneContext>;

/**
 * Picks the member of the record union with this type, so a draw function sees just the fields of
 * its kind of element.
 */
type RecordOf<Type> = Extract<SelectedElementRecord, { type: Type }>;

export interface RecordContext<Type> extends PaneContext {
  selected: RecordOf<Type>;
}

export interface FlowNodeContext extends RecordContext<'FlowNode'> {
  /** Without any field when the engine does not know the flow node. */
  flowNode: Partial<FlowNodeFields>;
}

/** For the only selected element, which is of this type. */
export const ofRecord = <Type extends SelectedElementRecord['type']>(
  _type: Type,
  draw: (context: RecordContext<Type>) => ReactNode,
): PaneForm => ({
  // The type argument serves inference alone and is not compared at runtime. The pane's display
  // test must therefore ensure that one element of this type is selected.
  draw: (context) => draw({ ...context, selected: context.model.selectedElements[0] as RecordOf<Type> }),
});

/**
 * The empty object lets draw functions read fields as undefined instead of failing on a missing
 * flow node.
 */
export const ofFlowNode = (draw: (context: FlowNodeContext) => ReactNode): PaneForm =>
  ofRecord('FlowNode', (context) => draw({ ...context, flowNode: context.selected.flowNodeModel ?? {} }));

interface TextPaneOptions {
  /** After the element's id: names the tab. */
  suffix: string;
  /** In the editor's id; otherwise the suffix. */
  htmlName?: string;
  size?: 'medium' | 'tall';
  /**
   * Left out, it reaches describeText as undefined and becomes 'javascript' there.
   */
  language?: OpenableText['language'];
  /** Above the text. */
  label?: string;
}

/** A text that fills the pane. */
export function textPane(name: TextName, { suffix, htmlName = suffix, size = 'tall', language, label }: TextPaneOptions): PaneForm {
  // Used for drawing and also exposed on the form, so the text in the pane and the opened one have
  // the same source. It needs a selected element.
  const getText = ({ model }: PaneContext) => {
    const selected = model.selectedElements[0]!;
    // For the element 'Task_1' and the suffix 'script' the id is 'Task_1-script'. Using the
    // element's id keeps elements with equal names apart.
    return describeText(selected, name, { fragmentId: `${selected.id}-${suffix}`, language });
  };
  return {
    getText,
    draw(context) {
      const { text, language: shownLanguage } = getText(context);
      // Shared by the editor and the label's htmlFor, which connects the two.
      const htmlId = `remote-bpmn-viewer-${htmlName}-property`;
      const editor = (
        <MultiLineCodeEditor
          quarrow={context.quarrow}
          htmlId={htmlId}
          htmlAttributes={{ 'aria-label': name }}
          size={size}
          fontSize={12}
          readOnly
          language={shownLanguage}
          initialValue={text}
        />
      );
      if (!label) return editor;
      return (
        <div className="form-group">
          <label htmlFor={htmlId}>{label}</label>
          {editor}
        </div>
      );
    },
  };
}

interface TextOptions {
  /** Otherwise made of the element and the name of the property. */
  fragmentId?: string;
  language?: OpenableText['language'];
}

/** Of an element. Scripts and expressions are JavaScript. */
export function describeText(
  element: SelectedElementRecord,
  propertyName: TextName,
  { fragmentId = `${element.name || element.id}-${propertyName}`, language = 'javascript' }: TextOptions = {},
): OpenableText {
  // By default an element named 'Check' and the property 'Condition' give 'Check-Condition'; an
  // empty name falls back to the element's id. The additional data lets the tab find the element
  // and read the property again from the model.
  return {
    text: readText(element, propertyName),
    language,
    type: PROPERTY_FRAGMENT_TYPE,
    fragmentId,
    additionalData: { flowNodeId: element.id, flowNodeName: element.name ?? '', propertyName, scriptLanguage: language },
  };
}
