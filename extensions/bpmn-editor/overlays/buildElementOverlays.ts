/*
 * Decides which badges, links and warnings an element gets in the editor. Types that carry no
 * marks, and data objects hidden by the chosen level of detail, leave early with an empty list.
 * For the rest each overlay has its own chain of conditions, drawn from the element, its custom
 * properties and the settings, and those that hold are returned in the order of the list. Nothing
 * is drawn here; the callers get descriptors.
 */
import type { Halvek } from '../../../workbench/Halvek';
import { getDataObjectDetailLevel } from '../shared/dataObjectDetailLevels';
import type { BpmnElement } from '../shared/elements/BpmnElement';
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';
import type { BpmnElementOverlayDescriptor } from '../shared/overlays/BpmnElementOverlayDescriptor';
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
} from '../shared/overlays/commonOverlays';

const openProcess = 'bpmn.callActivity.openTargetProcess';

const unmarkedTypes: string[] = [
  Kind.SequenceFlow,
  Kind.MessageFlow,
  Kind.Association,
  Kind.DataInputAssociation,
  Kind.DataOutputAssociation,
  Kind.Group,
  Kind.TextAnnotation,
  'uncasted<label>',
];

/** From these, several flows may lead on. */
const branchingKinds: string[] = [
  Kind.DataObject,
  Kind.ComplexGateway,
  Kind.ParallelGateway,
  Kind.ExclusiveGateway,
  Kind.InclusiveGateway,
  Kind.EventBasedGateway,
];

/** What the editor shows at an element while a process is designed. */
export function buildElementOverlays(
  element: BpmnElement,
  halvek: Halvek,
  showDocumentation: (elementId: string) => void,
): BpmnElementOverlayDescriptor[] {
  const { id, type } = element;
  const { commands, settings } = halvek;
  if (unmarkedTypes.includes(type)) return [];
  if (type === Kind.DataObject && !areDataObjectsShown(halvek)) return [];
  // Values are texts, hence the comparisons with 'true' and 'false' below. A missing or empty one
  // counts as not set.
  const property = (name: string) => element.customProperties?.find((candidate) => candidate.name === name)?.value;
  // `marks('DocumentationMarker')` reads the setting `bpmn.showDocumentationMarker`.
  const marks = (marker: string) => settings.get<boolean>(`bpmn.show${marker}`);
  // Message flows and associations do not count: a task with two sequence flows and a message flow
  // gives 2, and so a warning.
  const plainFlows = element.outgoingFlows.filter((flow) => flow.type === Kind.SequenceFlow).length;
  // Only an explicit 'false' marks a task as skipped; without the property it counts as active.
  const isSkipped =
    (type === Kind.ManualTask && property('requiresConfirmation') === 'false') ||
    (type === Kind.UntypedTask && property('enabled') === 'false');

  // A chain yields its descriptor or the first value that fails, such as false or undefined. The
  // link to the called process also needs its command to be registered, and the two overlays of a
  // pool depend on no setting.
  const overlays = [
    type === Kind.CallActivity &&
      element.processModelId &&
      commands.isRegistered(openProcess) &&
      createCallActivityTargetLink(halvek, id, openProcess, [element.processModelId]),
    isSkipped && marks('TaskSkippedMarker') && createTaskSkippedIndicator(id),
    type === Kind.Participant && element.process?.isExecutable === false && createProcessNotExecutableOverlay(id),
    type === Kind.Participant && !element.collapsed && property('engine.isSingleton') === 'true' && createSingletonProcessOverlay(id),
    property('engine.runPreScript') && marks('PreAndPostScriptMarkers') && createPreScriptBadge(id),
    property('engine.runPostScript') && marks('PreAndPostScriptMarkers') && createPostScriptBadge(id),
    element.documentation && marks('DocumentationMarker') && createDocumentationBadge(id, showDocumentation),
    property('engine.dataContract') && marks('DataContractMarker') && createDataContractBadge(id),
    property('engine.initialValue') && marks('DataObjectInitialValueMarker') && createDataObjectInitialValueIndicatorBadge(id),
    plainFlows > 1 &&
      !branchingKinds.includes(type) &&
      marks('MultipleOutgoingSequenceFlowsMarkers') &&
      createMultipleOutgoingSequenceFlowsWarning(id, plainFlows),
  ];
  // Drops what the failed chains left behind.
  return overlays.filter((overlay) => typeof overlay === 'object');
}

/**
 * The levels of detail list BPMN type names, so the data object is looked up by that name and not
 * by its `Kind`.
 */
const areDataObjectsShown = ({ settings }: Halvek) =>
  !getDataObjectDetailLevel(settings.get('bpmn.dataObjectDetailLevel')).hiddenTypes.includes('bpmn:DataObjectReference');
