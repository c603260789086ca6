import { expect, test } from 'vitest';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import { registerTasks } from '../../extensions/engine-debugger/tasks/registerTasks';
import { connect } from '../engine/connect';
import { diagram, path } from '../engine/diagrams';
import { openEngineWorkbench } from '../engines/openEngineWorkbench';
import { node, parseXml, properties } from '../process-model/parseDiagram';
