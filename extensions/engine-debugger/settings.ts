/*
 * Registers the default settings of the debugger and moves values stored under former names to
 * their present ones. A moved name is deleted, so later starts skip it.
 */
import type { Halvek } from '../../workbench/Halvek';
import { getDefaultSettings } from '../engine-bpmn-viewer/shared/DiagramKind';
import { debuggerKind } from './debuggerKind';

export const autoFollowSetting = 'engineDebugger.autoFollow';

/** What the settings were called before. */
const formerNames: [former: string, name: string][] = [
  ['bpmn.autoFollowInDebugger', autoFollowSetting],
  ['engineDebugger.showDataObjectInitialValue', 'engineDebugger.showDataObjectInitialValueMarker'],
];

export function registerSettings({ settings }: Halvek): void {
  settings.registerDefaults({ [autoFollowSetting]: false, ...getDefaultSettings(debuggerKind) });
  for (const [former, name] of formerNames) {
    if (!settings.has(former)) continue;
    // Has to precede the delete, or the value would be lost. It replaces what the new name already
    // holds.
    settings.set(name, settings.get(former));
    settings.UNSAFE_delete(former);
  }
}
