import { InspectedText } from '../../engine-bpmn-viewer/shared/InspectedText';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { INSPECTOR_FRAGMENT_TYPE } from '../documentTypes';
import type { DebuggerSelectionRecord } from '../engineAdapter/DebuggerSelectionRecord';
import type { InspectorViewProps } from './inspectorTree';

interface BlockProps extends InspectorViewProps {
  title: string;
  /** Shown as JSON, a text as it is. */
  value: unknown;
  /** Of the tab that the value can get. */
  fragmentName: string;
  propertyName: string;
  htmlId: string;
  language?: string;
  size?: string;
}

function Block({ quarrow, editorDocument, model, title, value, fragmentName, propertyName, htmlId, language, size }: BlockProps) {
  const processInstanceId = model.processInstance?.processInstanceId ?? model.calledProcessInstanceId;
  return (
    <InspectedText
      quarrow={quarrow}
      title={title}
      text={typeof value === 'string' ? value : (JSON.stringify(value, null, 2) ?? '')}
      language={language}
      size={size}
      htmlId={htmlId}
      fragment={{
        type: INSPECTOR_FRAGMENT_TYPE,
        parentUri: editorDocument.uri,
        id: `${processInstanceId}-${fragmentName}`,
        data: { processInstanceId, propertyName },
      }}
    />
  );
}

export function SelectionView(props: InspectorViewProps) {
  const { model } = props;
  const { selectedElements } = model;
  const [selected] = selectedElements;
  if (!selected) return <p className="document_inspector--empty">Select an Element to inspect its content.</p>;
  if (selectedElements.length > 1)
    return (
      <div className="inspected-texts">
        {selectedElements.map((element) => {
          const name = element.name || element.id;
          const htmlId = `debugger-element-${name}`;
          return (
            <Block
              key={element.id}
              {...props}
              title={name}
              value={element}
              fragmentName={`selection-${name}`}
              propertyName={name}
              htmlId={htmlId}
              size="tall"
            />
          );
        })}
      </div>
    );
  const texts = describeSelected(model, selected);
  if (texts.length > 0)
    return (
      <div className="inspector__blocks">
        {texts.map(([title, value, fragmentName, propertyName, htmlId]) => (
          <Block
            key={fragmentName}
            {...props}
            title={title}
            value={value}
            fragmentName={fragmentName}
            propertyName={propertyName}
            htmlId={htmlId}
          />
        ))}
      </div>
    );
  return (
    <Block
      {...props}
      title={`Selected ${selected.shapeType.replace('bpmn:', '')}`}
      value={selected}
      fragmentName="selection"
      propertyName="Selected Elements"
      htmlId="debugger-inspector-selected-elements"
    />
  );
}

type Text = [title: string, value: unknown, fragmentName: string, propertyName: string, htmlId: string];

/** What has become of the element in the process instance; nothing for an element of which the engine knows nothing. */
function describeSelected(model: EngineDebuggerDocumentModel, selected: DebuggerSelectionRecord): Text[] {
  const describe = (kind: string, name: string, value: unknown): Text => {
    const fragmentName = `selected-${kind.toLowerCase().replaceAll(' ', '-')}`;
    return [`Selected ${kind}`, value, fragmentName, `${kind} ${name}`, `debugger-${fragmentName}`];
  };
  if (selected.type === 'DataObject') {
    const instance = model.selectedDataObjectInstance;
    const dataObject = describe('Data Object', selected.id, [selected]);
    return instance ? [dataObject, describe('Data Object Instance', instance.flowNodeInstanceId, instance)] : [dataObject];
  }
  if (selected.type !== 'FlowNode') return [];
  const flowNode = describe('Flow Node', selected.name || selected.id, [selected]);
  const instance = model.getSelectedFlowNodeInstanceByFlowNode(selected);
  if (!instance) return [flowNode];
  const { flowNodeInstanceId } = instance;
  const history = model.calculateTokenHistoryForFlowNodeInstance(flowNodeInstanceId);
  return [
    flowNode,
    describe('Flow Node Instance', flowNodeInstanceId, instance),
    [
      'Token History',
      history,
      'token-history',
      `Token History for Flow Node Instance ${flowNodeInstanceId}`,
      'debugger-inspector-token-history',
    ],
  ];
}

export function ProcessInstanceView(props: InspectorViewProps) {
  const { dataObjectValues: dataObjects, flowNodeInstances, processInstance } = props.model;
  const { xml: _xml, ...instance } = processInstance ?? {};
  return (
    <Block
      {...props}
      title="Process Instance"
      value={{ ...instance, flowNodeInstances, dataObjects }}
      fragmentName="process-instance"
      propertyName="Process Instance"
      htmlId="debugger-inspector-process-instance"
    />
  );
}

export const XmlView = (props: InspectorViewProps) => (
  <Block
    {...props}
    title="XML"
    value={props.model.processInstance?.xml ?? ''}
    language="html"
    fragmentName="process-model"
    propertyName="XML"
    htmlId="debugger-inspector-process-model"
  />
);
