/** How a process instance fares, in colour, drawing and word. */
export const ProcessInstanceStateBadge = ({ state }: { state: string }) => (
  <span className={`state-badge state-badge--${state}`}>{state}</span>
);
