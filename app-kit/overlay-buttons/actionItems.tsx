/*
 * Holds the small items that stand below a flow node: a count and three action buttons. The
 * buttons differ in their drawings and titles and share one item, which takes an icon for the
 * normal and one for the hovered look. None of them keeps state; a click goes directly to the
 * handler passed in.
 */
import type { ReactNode } from 'react';
import type { ExecutedFlowNode } from './ExecutedFlowNode';
import { warnDeprecatedComponent } from './warnDeprecatedComponent';

interface Props {
  onClick(): void;
}

export function ExecutionCount({ count }: { count: number }) {
  warnDeprecatedComponent('ExecutionCount');
  // A single execution is not worth a number: for 0 or 1 this yields false, which React renders as
  // nothing.
  return count > 1 && <div className="bpmn-element-overlay__below-item bpmn-element-overlay__below-item--execution-count">{count}</div>;
}

export function GotoButton({ onClick }: Props) {
  warnDeprecatedComponent('GotoButton');
  const arrow = 'M6 2H2v10h10V8M8 2h4v4M12 2 6 8';
  return (
    <ActionItem
      onClick={onClick}
      icon={<Icon title="open-external" path={arrow} />}
      hoveredIcon={<Icon title="goto process" path={arrow} />}
    />
  );
}

export function PlayButton({ onClick }: Props) {
  warnDeprecatedComponent('PlayButton');
  // Goes from (3.5, 2) to (11.5, 7) and (3.5, 12) and back, which fits the 14 by 14 icon.
  const triangle = 'm3.5 2 8 5-8 5z';
  return (
    <ActionItem
      onClick={onClick}
      icon={<Icon title="continue task" path={triangle} />}
      hoveredIcon={<Icon title="continue task" path={triangle} filled />}
    />
  );
}

export function RetryButton({ onClick, flowNode }: Props & { flowNode: ExecutedFlowNode }) {
  const title = `retry from ${flowNode.Name || flowNode.Id}`;
  const arrow = 'M11.5 2v3.5H8M11.3 5.3A4.8 4.8 0 1 0 11.8 8';
  return <ActionItem onClick={onClick} icon={<Icon title={title} path={arrow} />} hoveredIcon={<Icon title={title} path={arrow} />} />;
}

/**
 * Both icons are in the document at all times and no hover is tracked here, so choosing between
 * them is left to the style sheet through the two class names.
 */
const ActionItem = ({ onClick, icon, hoveredIcon }: Props & { icon: ReactNode; hoveredIcon: ReactNode }) => (
  <button type="button" className="bpmn-element-overlay__below-item bpmn-element-overlay__below-item--action" onClick={onClick}>
    <span className="action-icon">{icon}</span>
    <span className="action-icon-hovered">{hoveredIcon}</span>
  </button>
);

/**
 * The title element inside the svg gives the icon its tooltip and its accessible name; the button
 * around it has no text of its own.
 */
const Icon = ({ title, path, filled }: { title: string; path: string; filled?: boolean }) => (
  <svg width="14" height="14" fill={filled ? 'white' : 'none'} stroke="white">
    <title>{title}</title>
    <path d={path} />
  </svg>
);
