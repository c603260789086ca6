/*
 * Gives the inspector's view props the document model of the debugger.
 */
import type { InspectorViewProps } from '../../std/shared/InspectorTree';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';

export type DebuggerViewProps = InspectorViewProps<EngineDebuggerDocumentModel>;
