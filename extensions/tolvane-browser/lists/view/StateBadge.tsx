/** How something fares, in colour, drawing and word. */
export const StateBadge = ({ state }: { state: string }) => <span className={`state-badge state-badge--${state}`}>{state}</span>;
