/*
 * Maps icon names to the CSS classes that draw them, as a table that is registered when the
 * extension loads.
 */
import type { IconValue } from '../../workbench/icons/IconMediator';

/**
 * Shared by several entries, but flowNodeState/error spells out its own class and does not follow
 * a change made here.
 */
const bug = 'fas fa-bug';

/**
 * The keys are plain strings to the compiler, so renaming one here raises no type error where the
 * old name is still used.
 */
export const icons: Record<string, IconValue> = {
  'EngineDebugger/document-type/MainView': bug,
  'ProcessInstanceViewer/document-type/ProcessInstanceViewer': bug,
  'EngineDebugger/document/MainView/HeroIcon': `${bug} engine__debugger--hero-icon`,
  'EngineDebugger/editor-tab/json-fragment-renderer': 'fad fa-brackets-curly treeview__icon--fa-brackets-curly',
  'EngineDebugger/processInstanceState/running': 'fas fa-play',
  'EngineDebugger/processInstanceState/error': bug,
  'EngineDebugger/processInstanceState/finished': 'far fa-stop',
  'EngineDebugger/processInstanceState/terminated': 'fas fa-octagon',
  'EngineDebugger/flowNode/preScript': 'bpmn-icon-script',
  'EngineDebugger/flowNode/postScript': 'bpmn-icon-script',
  'EngineDebugger/flowNodeState/running': 'far fa-spin fa-spinner',
  'EngineDebugger/flowNodeState/suspended': 'far fa-pause',
  'EngineDebugger/flowNodeState/finished': 'far fa-check',
  'EngineDebugger/flowNodeState/terminated': 'fas fa-octagon',
  'EngineDebugger/flowNodeState/error': 'far fa-bug',
  'EngineDebugger/flowNodeState/canceled': 'far fa-ban',
  'EngineDebugger/flowNodeState/unknown': 'far fa-question',
};
