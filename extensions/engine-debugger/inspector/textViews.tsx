/*
 * Draws the inspector's text blocks for the selection, the process instance and its XML. A view
 * describes what to show as `Block` records; `TextBlock` then reads the text from the model and
 * hands it to `InspectedText` with a fragment that says how to find the same content again. The
 * `content` key ties both together, since it picks the reader and is also stored in the fragment's
 * data.
 */
import { InspectedText } from '../../engine-bpmn-viewer/shared/InspectedText';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { INSPECTOR_FRAGMENT_TYPE } from '../documentTypes';
import type { DebuggerSelectionRecord } from '../engineAdapter/DebuggerSelectionRecord';
import type { DebuggerViewProps } from './DebuggerViewProps';
import { type InspectedContent, type InspectedIds, readInspectedText } from './readInspectedText';

/**
 * Whatever `TextBlock` doesn't take out by name, such as `title`, `htmlId`, `language` and `size`,
 * goes on to `InspectedText` unchanged.
 */
interface Block extends InspectedIds {
  title: string;
  content: InspectedContent;
  /** Of the tab that the text can get. */
  fragmentName: string;
  propertyName: string;
  htmlId: string;
  language?: string;
  size?: string;
}

function TextBlock({
  quarrow,
  editorDocument,
  model,
  content,
  elementId,
  instanceId,
  fragmentName,
  propertyName,
  ...text
}: Block & DebuggerViewProps) {
  // The id becomes part of the fragment's id, which keeps the same block of two process instances
  // apart. With no process instance in the model, that of the called one is used.
  const processInstanceId = model.processInstance?.processInstanceId ?? model.calledProcessInstanceId;
  // An id that is missing or empty leaves no key behind, so the fragment's data holds just the ids
  // that apply.
  const ids = { ...(elementId && { elementId }), ...(instanceId && { instanceId }) };
  return (
    <InspectedText
      {...text}
      quarrow={quarrow}
      text={readInspectedText(model, content, ids)}
      fragment={{
        type: INSPECTOR_FRAGMENT_TYPE,
        parentUri: editorDocument.uri,
        id: `${processInstanceId}-${fragmentName}`,
        data: { processInstanceId, propertyName, content, ...ids },
      }}
    />
  );
}

export function SelectionView(props: DebuggerViewProps) {
  const { selectedElements } = props.model;
  const [selected] = selectedElements;
  if (!selected) return <p className="document_inspector--empty">Select an Element to inspect its content.</p>;
  const isSingle = selectedElements.length === 1;
  // The React key further down joins `elementId` and `content`: blocks of a single element differ
  // in content, those of several elements in their id.
  const blocks = isSingle ? describeSelected(props.model, selected) : selectedElements.map(describeOneOfSeveral);
  return (
    <div className={isSingle ? 'inspector__blocks' : 'inspected-texts'}>
      {blocks.map((block) => (
        <TextBlock key={`${block.elementId}-${block.content}`} {...props} {...block} />
      ))}
    </div>
  );
}

function describeOneOfSeveral(element: DebuggerSelectionRecord): Block {
  const name = element.name || element.id;
  return {
    title: name,
    content: 'element',
    elementId: element.id,
    fragmentName: `selection-${name}`,
    propertyName: name,
    htmlId: `debugger-element-${name}`,
    size: 'tall',
  };
}

/** The element, and what has become of it in the process instance. */
function describeSelected(model: EngineDebuggerDocumentModel, selected: DebuggerSelectionRecord): Block[] {
  const { id: elementId, type, shapeType } = selected;
  // For the kind `Data Object` this gives the fragment name `selected-data-object`, the html id
  // `debugger-selected-data-object` and the title `Selected Data Object`. `elementId` comes from
  // the closure, as the `data-object-instance` reader matches on element and instance together.
  const describe = (kind: string, name: string, content: InspectedContent, instanceId?: string): Block => {
    const fragmentName = `selected-${kind.toLowerCase().replaceAll(' ', '-')}`;
    const propertyName = `${kind} ${name}`;
    return { title: `Selected ${kind}`, content, elementId, instanceId, fragmentName, propertyName, htmlId: `debugger-${fragmentName}` };
  };
  if (type === 'DataObject') {
    const instanceId = model.selectedDataObjectInstance?.flowNodeInstanceId;
    const dataObject = describe('Data Object', elementId, 'element-in-list');
    return instanceId ? [dataObject, describe('Data Object Instance', instanceId, 'data-object-instance', instanceId)] : [dataObject];
  }
  if (type === 'FlowNode') {
    const flowNode = describe('Flow Node', selected.name || elementId, 'element-in-list');
    const instanceId = model.getSelectedFlowNodeInstanceByFlowNode(selected)?.flowNodeInstanceId;
    // A flow node without a chosen execution, for example because it hasn't run, has neither
    // instance nor token history to read.
    if (!instanceId) return [flowNode];
    const tokenHistory: Block = {
      title: 'Token History',
      content: 'token-history',
      elementId,
      instanceId,
      fragmentName: 'token-history',
      propertyName: `Token History for Flow Node Instance ${instanceId}`,
      htmlId: 'debugger-inspector-token-history',
    };
    return [flowNode, describe('Flow Node Instance', instanceId, 'flow-node-instance', instanceId), tokenHistory];
  }
  // Other selections have no execution to look up; a shape type of `bpmn:Participant` yields the
  // title `Selected Participant`.
  return [
    {
      title: `Selected ${shapeType.replace('bpmn:', '')}`,
      content: 'element',
      elementId,
      fragmentName: 'selection',
      propertyName: 'Selected Elements',
      htmlId: 'debugger-inspector-selected-elements',
    },
  ];
}

export const ProcessInstanceView = (props: DebuggerViewProps) => (
  <TextBlock
    {...props}
    title="Process Instance"
    content="process-instance"
    fragmentName="process-instance"
    propertyName="Process Instance"
    htmlId="debugger-inspector-process-instance"
  />
);

/**
 * The `process-instance` reader strips the XML from its JSON, so it gets a view of its own, where
 * it appears as plain text without JSON quoting.
 */
export const XmlView = (props: DebuggerViewProps) => (
  <TextBlock
    {...props}
    title="XML"
    content="xml"
    language="html"
    fragmentName="process-model"
    propertyName="XML"
    htmlId="debugger-inspector-process-model"
  />
);
