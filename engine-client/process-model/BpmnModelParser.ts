/*
 * Parses a diagram's XML in two steps, text to record and record to Definitions, and gives
 * failures of either step one shape: an engine error whose message says where in the diagram it
 * arose.
 */
import { BadRequestError, isEngineError } from '../errors/errors';
import { readXmlRecord } from '../readXmlRecord';
import type { Definitions } from './Definitions';
import type { ErrorPlace } from './parser/convertedElement';
import { parseDefinitions } from './parser/definitions';

/**
 * The order here is the order in the message, from the whole diagram down to the flow node.
 */
const places: [place: keyof ErrorPlace, name: string][] = [
  ['definitionId', 'in definition'],
  ['collaborationId', 'in collaboration'],
  ['processModelId', 'in model'],
  ['flowNodeId', 'at flow node'],
];

/** Turns the XML of a diagram into the objects that an engine runs. */
export class BpmnModelParser {
  async parseXmlToObjectModel(xml: string): Promise<Definitions> {
    if (!xml) throw new Error('The given xml string is invalid, because it is empty.');
    try {
      return parseDefinitions(readXmlRecord(xml));
    } catch (error) {
      const failure = error as Failure;
      const engineError = isEngineError(failure) ? failure : Object.assign(new BadRequestError(failure.message), { cause: failure });
      // Has to come before the message is replaced: an engine error is changed in place, so its
      // original text would be lost.
      engineError.additionalInformation = { ...failure.additionalInformation, originalErrorMessage: failure.message };
      engineError.message = this.buildErrorMessage(failure);
      throw engineError;
    }
  }

  buildErrorMessage(failure: Failure): string {
    const where = places
      .filter(([place]) => failure.additionalInformation?.[place])
      .map(([place, name]) => ` ${name} \`${failure.additionalInformation![place]}\``);
    // With processModelId 'P', flowNodeId 'T' and the message 'x' this gives: Error in model `P`
    // at flow node `T`: x
    return `Error${where.join('')}: ${failure.message || String(failure)}`;
  }
}

type Failure = Error & { additionalInformation?: ErrorPlace };
