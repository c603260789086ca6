import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { PaneProvider } from '../../../workbench/panes/PaneProvider';
import type { FlowNodeFields } from '../../engine-core/shared/panes/FlowNodeFields';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import type { SelectedElementRecord } from '../document/SelectedElementRecord';
import { REMOTE_BPMN_VIEWER_DOCUMENT_TYPE } from '../documentTypes';

/** Asked of every pane whenever the group is drawn: reads no more than it needs. */
type DisplayTest = Required<PaneProvider>['shouldBeDisplayed'];

export const forSelection =
  (isRight: (selected: SelectedElementRecord[]) => boolean): DisplayTest =>
  (editorDocument, editorDocumentModel) => {
    if (editorDocument?.documentType !== REMOTE_BPMN_VIEWER_DOCUMENT_TYPE || !editorDocumentModel) return false;
    const model = editorDocumentModel as unknown as RemoteBpmnViewerDocumentModel;
    return model.engineIsOnline && model.processDefinition !== null && isRight(model.selectedElements);
  };

/** Exactly one element is selected, of one of these types. */
export const forOne = (...types: SelectedElementRecord['type'][]): DisplayTest =>
  forSelection(([selected, ...others]) => selected !== undefined && others.length === 0 && types.includes(selected.type));

/** Exactly one flow node is selected, and this is true of it. */
export const forFlowNode = (isRight: (flowNode: FlowNodeFields) => unknown): DisplayTest =>
  forSelection(
    ([selected, ...others]) =>
      selected?.type === 'FlowNode' &&
      others.length === 0 &&
      Boolean(selected.flowNodeModel && isRight(selected.flowNodeModel as FlowNodeFields)),
  );

export const forKind = (...kinds: BpmnType[]): DisplayTest => forFlowNode(({ bpmnType }) => kinds.includes(bpmnType));

export const catchingEvents = [BpmnType.startEvent, BpmnType.boundaryEvent, BpmnType.intermediateCatchEvent];
export const throwingEvents = [BpmnType.endEvent, BpmnType.intermediateThrowEvent];

/** An event of one of the kinds with what the field holds. */
export const forEvent = (kinds: BpmnType[], definition: keyof FlowNodeFields): DisplayTest =>
  forFlowNode((flowNode) => kinds.includes(flowNode.bpmnType) && flowNode[definition]);
