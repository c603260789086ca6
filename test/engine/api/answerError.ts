import { BpmnError, InternalServerError, isEngineError } from '../../../engine-client/errors/errors';

/** Status and text in which an error travels. A BPMN error has no status of its own: it goes inside one that has. */
export function answerError(error: unknown): { status: number; text: string } {
  if (isEngineError(error)) return { status: error.code, text: error.serialize() };
  const { name, code, message, additionalInformation } = error as BpmnError;
  const answer = new InternalServerError(message ?? String(error));
  if (error instanceof BpmnError) answer.additionalInformation = { bpmnError: { name, code, message, additionalInformation } };
  return { status: answer.code, text: answer.serialize() };
}
