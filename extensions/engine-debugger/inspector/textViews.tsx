import { InspectedText } from '../../engine-bpmn-viewer/shared/InspectedText';
import { INSPECTOR_FRAGMENT_TYPE } from '../documentTypes';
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
  if (selected.type === 'DataObject') {
    const instance = model.selectedDataObjectInstance;
    return (
      <div className="inspector__blocks">
        <Block
          {...props}
          title="Selected Data Object"
          value={selectedElements}
          fragmentName="selected-data-object"
          propertyName={`Data Object ${selected.id}`}
          htmlId="debugger-selected-data-object"
        />
        {instance && (
          <Block
            {...props}
            title="Selected Data Object Instance"
            value={instance}
            fragmentName="selected-data-object-instance"
            propertyName={`Data Object Instance ${instance.flowNodeInstanceId}`}
            htmlId="debugger-selected-data-object-instance"
          />
        )}
      </div>
    );
  }
  if (selected.type === 'FlowNode') {
    const instance = model.getSelectedFlowNodeInstanceByFlowNode(selected);
    return (
      <div className="inspector__blocks">
        <Block
          {...props}
          title="Selected Flow Node"
          value={selectedElements}
          fragmentName="selected-flow-node"
          propertyName={`Flow Node ${selected.name || selected.id}`}
          htmlId="debugger-selected-flow-node"
        />
        {instance && (
          <>
            <Block
              {...props}
              title="Selected Flow Node Instance"
              value={instance}
              fragmentName="selected-flow-node-instance"
              propertyName={`Flow Node Instance ${instance.flowNodeInstanceId}`}
              htmlId="debugger-selected-flow-node-instance"
            />
            <Block
              {...props}
              title="Token History"
              value={model.calculateTokenHistoryForFlowNodeInstance(instance.flowNodeInstanceId)}
              fragmentName="token-history"
              propertyName={`Token History for Flow Node Instance ${instance.flowNodeInstanceId}`}
              htmlId="debugger-inspector-token-history"
            />
          </>
        )}
      </div>
    );
  }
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
