/**
 * Draws each error in its own block, in order; no errors draw nothing.
 */
export function ValidationErrors({ errors }: { errors: string[] }) {
  return errors.map((error, index) => (
    <div key={index} className="text-input__validation-error">
      {error}
    </div>
  ));
}
