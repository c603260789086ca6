/*
 * Turns the converted XML document into a Definitions object, the root of the parsed model.
 * Attributes of the root element come first, then the collaboration and last the processes, which
 * look up their pools in it. From the moment the id is known, failures carry it, and those inside
 * the collaboration carry that id too.
 */
import { BadRequestError } from '../../errors/errors';
import { Definitions } from '../Definitions';
import type { Collaboration, MessageFlow } from '../elements';
import {
  type ConvertedElement,
  createObjectWithCommonProperties,
  getChild,
  getChildren,
  getCustomProperty,
  getText,
  readAt,
  setCommonObjectPropertiesFromData,
} from './convertedElement';
import { parseConnection } from './flowElements';
import { parseProcesses } from './processes';

const namespaces = ['bpmn', 'bpmndi', 'dc', 'di', 'omgdc', 'omgdi', 'signavio', 'camunda', 'xsi'] as const;

export function parseDefinitions(document: ConvertedElement): Definitions {
  const element = getChild(document, 'definitions');
  if (element === undefined) {
    throw new BadRequestError(`The XML is no BPMN diagram: it begins with the element "${Object.keys(document ?? {})[0]}".`);
  }
  // Fills id and extensionElements, which the error place and displayName below depend on.
  const definitions = setCommonObjectPropertiesFromData(element, new Definitions());
  // A prefix that the diagram does not declare is set to undefined.
  for (const prefix of namespaces) definitions.xmlns[prefix] = getText(element, `xmlns:${prefix}`);
  for (const name of ['expressionLanguage', 'targetNamespace', 'exporter', 'exporterVersion'] as const) {
    definitions[name] = getText(element, name);
  }
  return readAt({ definitionId: definitions.id }, () => {
    // Without a collaboration element the one already on the Definitions object stays. This must
    // be settled before parseProcesses, which searches the participants.
    definitions.collaboration = parseCollaboration(element) ?? definitions.collaboration;
    definitions.displayName = getCustomProperty(definitions, 'displayName');
    definitions.processes = parseProcesses(element, definitions);
    return definitions;
  });
}

/** Gives nothing for a diagram without pools. */
export function parseCollaboration(definitionsElement: ConvertedElement): Collaboration | undefined {
  const [element, ...others] = getChildren(definitionsElement, 'collaboration');
  if (element === undefined) return undefined;
  return readAt({ collaborationId: getText(element, 'id') }, () => {
    // Checked inside readAt so that the failure names the first collaboration.
    if (others.length > 0) throw new BadRequestError('The diagram has more than one collaboration. Keep one, with all pools.');
    return {
      ...createObjectWithCommonProperties(element),
      name: getText(element, 'name'),
      participants: getChildren(element, 'participant').map((participant) => ({
        ...createObjectWithCommonProperties(participant),
        name: getText(participant, 'name'),
        processReference: getText(participant, 'processRef'),
      })),
      messageFlows: parseMessageFlows(element),
    };
  });
}

export const parseMessageFlows = (collaboration: ConvertedElement): MessageFlow[] =>
  getChildren(collaboration, 'messageFlow').map(parseConnection);
