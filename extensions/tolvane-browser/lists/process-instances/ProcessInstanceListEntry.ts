/*
 * Flattens an engine's process instance into the row that the table, the menus and the exports
 * share. Most values are copied as they are, but event types become display texts, so a filter
 * built from a row has to translate them back. A missing root flag counts as false and a missing
 * start event id as an empty text.
 */
import type { ProcessInstance } from '../../../../engine-client/records/ProcessInstance';
import type { EngineError } from '../../../../engine-client/records/queries';
import { getEventTypeText } from '../../../engine-core/shared/displayTexts';

/**
 * Derived from createEntry, so a field added there also becomes a key of this type. The column
 * table is a record over these keys and won't compile until it has an entry for the new field.
 */
export type ProcessInstanceListEntry = ReturnType<typeof createEntry>;

/** A process instance as it is listed; a JSON export has these fields in this order. */
export function createEntry(instance: ProcessInstance) {
  return {
    correlationId: instance.correlationId,
    processInstanceId: instance.processInstanceId,
    createdAt: instance.createdAt,
    ownerId: instance.ownerId,
    startedByRootAccessToken: instance.startedByRootAccessToken === true,
    startToken: instance.startToken,
    startEventId: instance.startEventId ?? '',
    startEventType: getEventTypeText(instance.startEventType),
    finishedAt: instance.finishedAt,
    durationInMilliseconds: instance.durationInMilliseconds,
    endToken: instance.endToken,
    endEventId: instance.endEventId,
    endEventType: getEventTypeText(instance.endEventType),
    state: instance.state,
    error: instance.error && describeError(instance.error),
    parentProcessInstanceId: instance.parentProcessInstanceId,
    embeddedProcessModelId: instance.embeddedProcessModelId,
    processModelId: instance.processModelId,
    processModelName: instance.processModelName,
    processModelVersion: instance.processModelVersion,
    processDefinitionId: instance.processDefinitionId,
    processInstanceMetadata: instance.metadata,
    correlationMetadata: instance.correlation?.metadata,
  };
}

/** The fields of an error object would not reach a JSON text. */
const describeError = ({ name, code, message }: EngineError) => ({ name, code, message });
