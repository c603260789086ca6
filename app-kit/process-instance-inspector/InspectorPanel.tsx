import '../dynamic-ui/dynamicUi.css';
import './inspector.css';
import { Activity, type ReactNode } from 'react';
import { joinClassNames } from '../joinClassNames';

/** Lies over the diagram. What it holds is drawn while it is closed, too, so that it can fade, but without its effects. */
export const InspectorPanel = ({ isOpen, children }: { isOpen: boolean; children: ReactNode }) => (
  <Activity mode={isOpen ? 'visible' : 'hidden'}>
    <aside className={joinClassNames('app-sdk-inspector-panel', isOpen && 'app-sdk-inspector-panel--open')}>{children}</aside>
  </Activity>
);

interface HeadingProps {
  /** Without one the panel tells of the process as a whole. */
  flowNode?: { id: string; name?: string };
  process: { processModelId: string; processModelName?: string };
}

export function InspectorHeading({ flowNode, process: { processModelId, processModelName } }: HeadingProps) {
  const [kind, id, name] = flowNode ? ['Flow Node', flowNode.id, flowNode.name] : ['Process', processModelId, processModelName];
  return (
    <h3>
      {kind}: {id}
      {name && ` (${name})`}
    </h3>
  );
}
