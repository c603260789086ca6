import { BaseError, BpmnError, CodeToErrorClass, hasMembers, isEngineError, RecordedError } from './errors';

/** Writes any value as JSON; errors keep what `deserializeJson` needs to make errors of them again. */
export function serializeJson(value: unknown): string {
  if (!(value instanceof Error)) return JSON.stringify(value);
  if (isEngineError(value)) return value.serialize();
  const { message = '', code, name = '', stack = '', additionalInformation } = value as BpmnError;
  if (value instanceof BpmnError) return JSON.stringify({ message, code, name, stack, additionalInformation, errorType: 'BpmnError' });
  return JSON.stringify({ ...value, message, code, name, stack, errorType: 'Error' });
}

/** Reads an error back from its text. A text that holds none gives the value it does hold, or itself when it is no JSON. */
export function deserializeJson(text: string, reviver?: (this: unknown, key: string, value: unknown) => unknown): unknown {
  if (!text) return text;
  try {
    return BaseError.deserialize(text, reviver);
  } catch {
    // no engine error: read on
  }
  let value: unknown;
  try {
    value = JSON.parse(text, reviver);
  } catch {
    return text;
  }
  return readErrorOfStatus(value) ?? readPlainError(value) ?? value;
}

function readErrorOfStatus(value: unknown): BaseError | null {
  if (!hasMembers(value, ['code']) || !/^\d+$/.test(String(value.code))) return null;
  const errorClass = CodeToErrorClass.get(Number(value.code));
  if (!errorClass) return null;
  const error = new errorClass(String(value.message ?? ''));
  error.isEngineError = false;
  error.stack = value.stack as string;
  return error;
}

function readPlainError(value: unknown): Error | null {
  if (!hasMembers(value, ['name', 'message', 'stack', 'errorType'])) return null;
  const { name, message, stack, code, ...others } = value;
  const error =
    value.errorType === 'BpmnError'
      ? new BpmnError(String(name), code as string, String(message), String(stack))
      : Object.assign(new RecordedError(String(message)), { name, code, stack });
  for (const [key, member] of Object.entries(others)) {
    // defined, not assigned: the names come from outside, and "__proto__" is one of them
    if (!Object.hasOwn(error, key) || !error[key as keyof Error]) {
      Object.defineProperty(error, key, { value: member, writable: true, enumerable: true, configurable: true });
    }
  }
  return error;
}
