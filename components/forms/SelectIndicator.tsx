/** The arrow at the end of a select control. */
export function SelectIndicator() {
  return (
    <span className="select__indicator">
      <i className="fal fa-chevron-down" />
    </span>
  );
}
