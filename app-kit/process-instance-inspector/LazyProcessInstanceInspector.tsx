import { lazy } from 'react';
import { BrowserOnly } from '../BrowserOnly';
import type { ProcessInstanceInspectorProps } from './ProcessInstanceInspector';

const Inspector = lazy(async () => ({ default: (await import('./ProcessInstanceInspector')).ProcessInstanceInspector }));

export const LazyProcessInstanceInspector = (props: ProcessInstanceInspectorProps) => (
  <BrowserOnly>
    <Inspector {...props} />
  </BrowserOnly>
);
