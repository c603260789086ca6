import { ErrorCodes } from './ErrorCodes';

/** One that stands in a record of the engine: it is whole in JSON, which leaves out message and stack of every other error. */
export class RecordedError extends Error {
  toJSON(): object {
    const { name, message, stack } = this;
    return Object.assign({ name, message }, this, { stack });
  }
}

/** A failure in the language that the engine and its clients share. */
export class BaseError extends RecordedError {
  category?: string;
  additionalInformation?: unknown;
  fatal = false;
  /** False when the engine sent no more than a status and a message. */
  isEngineError = true;

  constructor(
    readonly code: number,
    message: string,
    category?: string,
  ) {
    const prefix = `Failure in ${category}:`;
    super(category && !message.startsWith(prefix) ? `${prefix} ${message}` : message);
    this.name = ErrorCodes[code] ?? 'BaseError';
    this.category = category;
  }

  /** The text in which an error travels in an answer or in a record of the engine. */
  serialize(): string {
    return JSON.stringify({
      errorClassName: this.name,
      code: this.code,
      message: this.message,
      callStack: this.stack,
      additionalInformation: this.additionalInformation,
      errorType: 'Error',
      category: this.category,
      fatal: this.fatal,
      isEngineError: this.isEngineError,
      name: this.name,
    });
  }

  static deserialize(text: string, reviver?: Reviver): BaseError {
    const fail = (reason: string, cause?: unknown) => new Error(`Error while deserializing error: ${reason}`, { cause });
    let value: unknown;
    try {
      value = JSON.parse(text, reviver);
    } catch (error) {
      throw fail(`Couldn't parse string: ${(error as Error).message}`, error);
    }
    if (!hasMembers(value, ['errorClassName', 'code', 'callStack', 'errorType'])) {
      throw fail('Serialized object has an incompatible structure.');
    }
    const name = String(value.errorClassName);
    if (!Object.hasOwn(errorClasses, name)) throw fail(`${name} is not a known error type.`);
    const error = new errorClasses[name as ErrorName](value.message as string);
    error.stack = value.callStack as string;
    error.additionalInformation = value.additionalInformation;
    error.category = value.category as string | undefined;
    error.fatal = value.fatal === true;
    return error;
  }
}

type ErrorName = keyof typeof ErrorCodes;
type ErrorClass = new (message: string, category?: string) => BaseError;
type Reviver = (this: unknown, key: string, value: unknown) => unknown;

/** One class for each row of `ErrorCodes`. */
export const errorClasses = Object.fromEntries(
  Object.entries(ErrorCodes)
    .filter((row): row is [string, ErrorCodes] => typeof row[1] === 'number')
    .map(([name, code]) => [name, defineErrorClass(name, code)]),
) as Record<ErrorName, ErrorClass>;

/** The classes that are thrown by name; the others are in `errorClasses`. */
export const {
  BadRequestError,
  UnauthorizedError,
  ForbiddenError,
  NotFoundError,
  ConflictError,
  UnprocessableEntityError,
  InternalServerError,
  NotImplementedError,
} = errorClasses;

const withoutClass = [100, 101, 102, 300, 301];

/** The class for a status that came without the name of a class. */
export const CodeToErrorClass: ReadonlyMap<number, ErrorClass> = new Map(
  Object.values(errorClasses)
    .map((errorClass): [number, ErrorClass] => [ErrorCodes[errorClass.name as ErrorName], errorClass])
    .filter(([code]) => !withoutClass.includes(code)),
);

/** A BPMN error that ended a process or an activity, under the name and code that the diagram gives it. */
export class BpmnError extends RecordedError {
  code: string | number;
  additionalInformation?: unknown;

  constructor(name: string, code: string | number, message: string, stack?: string) {
    super(message);
    this.name = name;
    this.code = code;
    if (stack !== undefined) this.stack = stack;
  }
}

export function isEngineError(value: unknown): value is BaseError {
  return value instanceof Error && (value as Partial<BaseError>).isEngineError === true;
}

function defineErrorClass(name: string, code: number): ErrorClass {
  // a computed key gives the class its name
  const named = {
    [name]: class extends BaseError {
      constructor(message: string, category?: string) {
        super(code, message, category);
      }
    },
  };
  return named[name] as ErrorClass;
}

export function hasMembers<Name extends string>(value: unknown, names: Name[]): value is Record<string, unknown> & Record<Name, unknown> {
  return typeof value === 'object' && value !== null && names.every((name) => Object.hasOwn(value, name));
}
