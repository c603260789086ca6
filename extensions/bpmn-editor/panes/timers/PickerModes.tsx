/**
 * Draws one button for each mode and reports clicks to the owner, which holds the active mode;
 * `NoInfer` leaves the type to be inferred from `modes` and `active`.
 */
interface Props<Mode extends string> {
  modes: readonly Mode[];
  active: Mode;
  onChange(mode: NoInfer<Mode>): void;
}

/** The ways in which a picker edits its text. */
export function PickerModes<Mode extends string>({ modes, active, onChange }: Props<Mode>) {
  return (
    <div className="picker__buttons">
      {modes.map((mode) => (
        <button key={mode} type="button" className="picker__button" aria-pressed={mode === active} onClick={() => onChange(mode)}>
          {mode}
        </button>
      ))}
    </div>
  );
}
