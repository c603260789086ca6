/** Tells what is wrong with a value; an empty list means that it is right. */
export type Validator<Value = string> = (value: Value) => string[];

export function notBlankValidator(message: string): Validator {
  return (value) => (value?.trim() ? [] : [message]);
}

export function patternValidator(message: string, pattern: RegExp): Validator {
  return (value) => (value.search(pattern) >= 0 ? [] : [message]); // `test` would remember where a global pattern has been
}

/** Gives the errors of all, in their order. */
export function composeValidators<Value>(...validators: Validator<Value>[]): Validator<Value> {
  return (value) => validators.flatMap((validate) => validate(value));
}
