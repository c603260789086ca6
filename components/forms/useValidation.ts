import { useState } from 'react';
import { composeValidators, type Validator } from './validators';

/** Hands a value on only when nothing is wrong with it, and keeps what is wrong until then. */
export function useValidation<Value>(
  onValidate: Validator<Value> | Validator<Value>[] | undefined,
  onChange: ((value: Value) => void) | undefined,
): { errors: string[]; commit(value: Value): void } {
  const [errors, setErrors] = useState<string[]>([]);
  return {
    errors,
    commit(value) {
      const found = composeValidators(...[onValidate ?? []].flat())(value);
      setErrors(found);
      if (found.length === 0) onChange?.(value);
    },
  };
}
