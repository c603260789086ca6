import type { ReactNode } from 'react';
import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import type { ProcessDefinition } from '../../engine-core/shared/ProcessDefinition';
import type { FlowNodeFields } from '../../engine-core/shared/panes/FlowNodeFields';
import type { DiagramPaneContext, PaneForm as Form } from '../../engine-core/shared/panes/registerPaneTable';
import type { OpenableText } from '../../engine-core/shared/panes/TextButtons';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import type { SelectedElementRecord } from '../document/SelectedElementRecord';
import { PROPERTY_FRAGMENT_TYPE } from '../documentTypes';

export interface PaneContext extends DiagramPaneContext {
  model: RemoteBpmnViewerDocumentModel;
  definition: ProcessDefinition;
}

export type PaneForm = Form<PaneContext>;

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
  draw: (context) => draw({ ...context, selected: context.model.selectedElements[0] as RecordOf<Type> }),
});

export const ofFlowNode = (draw: (context: FlowNodeContext) => ReactNode): PaneForm =>
  ofRecord('FlowNode', (context) => draw({ ...context, flowNode: context.selected.flowNodeModel ?? {} }));

interface TextPane {
  /** After the element's id: names the tab. */
  suffix: string;
  propertyName: string;
  getValue(selected: SelectedElementRecord, flowNode: Partial<FlowNodeFields>): string | undefined;
  /** In the editor's id; otherwise the suffix. */
  htmlName?: string;
  size?: 'medium' | 'tall';
  language?: OpenableText['language'];
  /** Above the text. */
  label?: string;
}

/** A text that fills the pane. */
export function textPane({ suffix, propertyName, getValue, htmlName = suffix, size = 'tall', language, label }: TextPane): PaneForm {
  const getText = ({ model }: PaneContext) => {
    const selected = model.selectedElements[0]!;
    const flowNode = (selected.type === 'FlowNode' && selected.flowNodeModel) || {};
    return describeText(selected, propertyName, getValue(selected, flowNode), { fragmentId: `${selected.id}-${suffix}`, language });
  };
  return {
    getText,
    draw(context) {
      const { text, language: shownLanguage } = getText(context);
      const htmlId = `remote-bpmn-viewer-${htmlName}-property`;
      const editor = (
        <MultiLineCodeEditor
          quarrow={context.quarrow}
          htmlId={htmlId}
          htmlAttributes={{ 'aria-label': propertyName }}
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
  { id, name = '' }: SelectedElementRecord,
  propertyName: string,
  text = '',
  { fragmentId = `${name || id}-${propertyName}`, language = 'javascript' }: TextOptions = {},
): OpenableText {
  return {
    text,
    language,
    type: PROPERTY_FRAGMENT_TYPE,
    fragmentId,
    additionalData: { flowNodeId: id, flowNodeName: name, propertyName, value: text, scriptLanguage: language },
  };
}
