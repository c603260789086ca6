/*
 * Turns the properties of a deployed process model into overlay descriptors for the canvas. A
 * caller creates the markers once with a settings prefix and then asks for the overlays of single
 * flow nodes, data objects or documented elements. Each entry is a chain of conditions that ends
 * in a badge, so a condition that fails leaves a falsy value in the list. `isOverlay` is there to
 * filter those out before the list is used as descriptors.
 */
import type { BaseElement, DataObjectReference } from '../../../engine-client/process-model/elements';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import { getCustomProperty } from '../../../engine-client/process-model/parser/convertedElement';
import type { Halvek } from '../../../workbench/Halvek';
import type { BpmnElementOverlayDescriptor } from '../../bpmn-editor/shared/overlays/BpmnElementOverlayDescriptor';
import {
  createDataContractBadge,
  createDataObjectInitialValueIndicatorBadge,
  createDocumentationBadge,
  createMultipleOutgoingSequenceFlowsWarning,
  createPostScriptBadge,
  createPreScriptBadge,
  createTaskSkippedIndicator,
} from '../../bpmn-editor/shared/overlays/commonOverlays';

/** What is no overlay is left out. */
export type OptionalOverlays = (BpmnElementOverlayDescriptor | false | '' | null | undefined)[];

/**
 * The check for null is needed because `typeof null` is 'object' too. False, '' and undefined
 * already fail the first test.
 */
export const isOverlay = (overlay: OptionalOverlays[number]): overlay is BpmnElementOverlayDescriptor =>
  typeof overlay === 'object' && overlay !== null;

/**
 * More than one way out is normal for these types, so they get no warning about it.
 */
export const gatewayTypes: string[] = [
  BpmnType.complexGateway,
  BpmnType.parallelGateway,
  BpmnType.exclusiveGateway,
  BpmnType.inclusiveGateway,
  BpmnType.eventBasedGateway,
];

const openDocumentation = 'bpmnDocumentationEditor.workbench.openOrFocusBpmnDocumentationEditor';

/** The markers of what a deployed diagram says, as far as the settings that begin with the prefix want them. */
export function createDesignMarkers({ commands, settings }: Halvek, settingsPrefix: string, selectElement: (elementId: string) => void) {
  // The setting is read at each call, so a changed setting counts the next time overlays are made.
  // With the prefix 'a.b', 'DataContractMarker' asks for 'a.b.showDataContractMarker'.
  const marks = (marker: string) => settings.get<boolean>(`${settingsPrefix}.show${marker}`);
  const showDocumentation = (elementId: string) => {
    if (commands.isRegistered(openDocumentation)) commands.executeCommand(openDocumentation);
    selectElement(elementId); // the documentation follows the selection
  };
  // An empty documentation comes back as '' itself, which is why `OptionalOverlays` allows that
  // string.
  const ofDocumentation = ({ id, documentation }: BaseElement) =>
    documentation && marks('DocumentationMarker') && createDocumentationBadge(id, showDocumentation);

  return {
    ofDocumentation,

    ofFlowNode(flowNode: FlowNode): OptionalOverlays {
      const { id, bpmnType, outgoing } = flowNode;
      // Custom properties are compared as strings, and only the exact 'false' counts. A task
      // without the property is not marked as skipped.
      const isSkipped =
        (bpmnType === BpmnType.manualTask && getCustomProperty(flowNode, 'requiresConfirmation') === 'false') ||
        (bpmnType === BpmnType.untypedTask && getCustomProperty(flowNode, 'enabled') === 'false');
      return [
        isSkipped && marks('TaskSkippedMarker') && createTaskSkippedIndicator(id),
        getCustomProperty(flowNode, 'engine.runPreScript') && marks('PreAndPostScriptMarkers') && createPreScriptBadge(id),
        getCustomProperty(flowNode, 'engine.runPostScript') && marks('PreAndPostScriptMarkers') && createPostScriptBadge(id),
        ofDocumentation(flowNode),
        getCustomProperty(flowNode, 'engine.dataContract') && marks('DataContractMarker') && createDataContractBadge(id),
        outgoing.length > 1 &&
          !gatewayTypes.includes(bpmnType) &&
          marks('MultipleOutgoingSequenceFlowsMarkers') &&
          createMultipleOutgoingSequenceFlowsWarning(id, outgoing.length),
      ];
    },

    // The documentation badge comes from the same helper as for flow nodes, so one setting governs
    // both.
    ofDataObject: (dataObject: DataObjectReference): OptionalOverlays => [
      getCustomProperty(dataObject, 'engine.initialValue') &&
        marks('DataObjectInitialValueMarker') &&
        createDataObjectInitialValueIndicatorBadge(dataObject.id),
      ofDocumentation(dataObject),
    ],
  };
}
