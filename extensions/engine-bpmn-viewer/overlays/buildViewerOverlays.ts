import type { BaseElement, DataObjectReference, Participant } from '../../../engine-client/process-model/elements';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import { getCustomProperty } from '../../../engine-client/process-model/parser/convertedElement';
import type { Halvek } from '../../../workbench/Halvek';
import { getDataObjectDetailLevel } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import { type BpmnElementOverlayDescriptor, OverlayPosition } from '../../bpmn-editor/shared/overlays/BpmnElementOverlayDescriptor';
import {
  createCallActivityTargetLink,
  createDataContractBadge,
  createDataObjectInitialValueIndicatorBadge,
  createDocumentationBadge,
  createMultipleOutgoingSequenceFlowsWarning,
  createPostScriptBadge,
  createPreScriptBadge,
  createProcessNotExecutableOverlay,
  createSingletonProcessOverlay,
  createTaskSkippedIndicator,
} from '../../bpmn-editor/shared/overlays/commonOverlays';
import { OverlayBadge } from '../../bpmn-editor/shared/overlays/OverlayBadge';
import type { ProcessDefinition } from '../../engine-core/shared/ProcessDefinition';

interface Viewer {
  engineUrl: string;
  selectElement(elementId: string): void;
}

type Overlays = (BpmnElementOverlayDescriptor | false | '' | null | undefined)[];

const branchingTypes: string[] = [
  BpmnType.complexGateway,
  BpmnType.parallelGateway,
  BpmnType.exclusiveGateway,
  BpmnType.inclusiveGateway,
  BpmnType.eventBasedGateway,
];

const openDocumentation = 'bpmnDocumentationEditor.workbench.openOrFocusBpmnDocumentationEditor';

/** What the viewer shows at the elements of a deployed diagram. */
export function buildViewerOverlays(halvek: Halvek, viewer: Viewer, definition: ProcessDefinition): BpmnElementOverlayDescriptor[] {
  const { commands, settings } = halvek;
  const { engineUrl } = viewer;
  const marks = (marker: string) => settings.get<boolean>(`engineRemoteBpmnViewer.show${marker}`);
  const showDocumentation = (elementId: string) => {
    if (commands.isRegistered(openDocumentation)) commands.executeCommand(openDocumentation);
    viewer.selectElement(elementId); // the documentation follows the selection
  };
  const documentationOf = ({ id, documentation }: BaseElement) =>
    documentation && marks('DocumentationMarker') && createDocumentationBadge(id, showDocumentation);

  const flowNodeOverlays = (flowNode: FlowNode): Overlays => {
    const { id, bpmnType, outgoing } = flowNode;
    const isSkipped =
      (bpmnType === BpmnType.manualTask && getCustomProperty(flowNode, 'requiresConfirmation') === 'false') ||
      (bpmnType === BpmnType.untypedTask && getCustomProperty(flowNode, 'enabled') === 'false');
    return [
      isSkipped && marks('TaskSkippedMarker') && createTaskSkippedIndicator(id),
      getCustomProperty(flowNode, 'engine.runPreScript') && marks('PreAndPostScriptMarkers') && createPreScriptBadge(id),
      getCustomProperty(flowNode, 'engine.runPostScript') && marks('PreAndPostScriptMarkers') && createPostScriptBadge(id),
      documentationOf(flowNode),
      getCustomProperty(flowNode, 'engine.dataContract') && marks('DataContractMarker') && createDataContractBadge(id),
      outgoing.length > 1 &&
        !branchingTypes.includes(bpmnType) &&
        marks('MultipleOutgoingSequenceFlowsMarkers') &&
        createMultipleOutgoingSequenceFlowsWarning(id, outgoing.length),
      bpmnType === BpmnType.callActivity &&
        createCallActivityTargetLink(halvek, id, 'engineRemoteBpmnViewer.openCallActivityTargetProcess', [
          engineUrl,
          flowNode.targetProcessModelId,
        ]),
    ];
  };
  const dataObjectOverlays = (dataObject: DataObjectReference): Overlays => [
    getCustomProperty(dataObject, 'engine.initialValue') &&
      marks('DataObjectInitialValueMarker') &&
      createDataObjectInitialValueIndicatorBadge(dataObject.id),
    documentationOf(dataObject),
  ];
  const poolOverlays = (pool: Participant): Overlays => {
    const process = definition.processes.find(({ id }) => id === pool.processReference);
    if (!process) return [];
    return [
      !process.isExecutable && createProcessNotExecutableOverlay(pool.id),
      getCustomProperty(process, 'engine.isSingleton') === 'true' && createSingletonProcessOverlay(pool.id),
      documentationOf(pool),
    ];
  };
  const startButtons = definition.processes.flatMap((process) =>
    process.getStartEvents().map((startEvent): BpmnElementOverlayDescriptor => {
      const commandArgs = [engineUrl, process.id, startEvent];
      return {
        type: 'positioned',
        elementId: startEvent.id,
        position: OverlayPosition.below,
        overlayElement: OverlayBadge,
        overlayProps: {
          elementId: startEvent.id,
          className: 'bpmn-element-overlay__below-item bpmn-element-overlay__below-item--action',
          tooltip: 'Start Process from this Start Event',
          icons: ['far fa-play', 'fas fa-play'],
          onClick: (_id: string, event: React.MouseEvent) =>
            commands.getClickHandler()('engineRemoteBpmnViewer.startProcessAtStartEventAndOpenDebugger', commandArgs)(event),
        },
      };
    }),
  );
  const { hiddenTypes } = getDataObjectDetailLevel(settings.get('engineRemoteBpmnViewer.dataObjectDetailLevel'));
  const dataObjects = hiddenTypes.includes('bpmn:DataObjectReference') ? [] : definition.getAllDataObjectReferences();
  return [
    ...definition.getAllFlowNodes().flatMap(flowNodeOverlays),
    ...startButtons,
    ...dataObjects.flatMap(dataObjectOverlays),
    ...definition.participants.flatMap(poolOverlays),
    ...definition.getAllDataStores().map(documentationOf),
  ].filter((overlay) => typeof overlay === 'object' && overlay !== null);
}
