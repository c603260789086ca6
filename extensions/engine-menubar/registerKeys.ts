/*
 * Binds keys to the quick commands, with two more for macOS, and says what Shift means on the two
 * engine buttons.
 */
import type { Halvek } from '../../workbench/Halvek';

const bindings = {
  f3: 'engineMenubar.quickDeployCurrentProcess',
  'shift-f3': 'engineMenubar.quickDeployAndOpenCurrentProcess',
  f5: 'engineMenubar.quickDeployAndStartCurrentProcessInDebugger',
  'shift-f5': 'engineMenubar.quickDeployAndCustomStartCurrentProcessInDebugger',
};

const macBindings = {
  'cmd-shift-d': 'engineMenubar.quickDeployAndStartCurrentProcessInDebugger',
  'cmd-alt-shift-d': 'engineMenubar.quickDeployAndCustomStartCurrentProcessInDebugger',
};

export function registerKeys({ clickModifierKeys, keybindings }: Halvek): void {
  keybindings.registerKeyBindings({ client: '*', os: '*', bindings: { body: bindings } });
  keybindings.registerKeyBindings({ client: '*', os: 'macos', bindings: { body: macBindings } });
  // The selectors must match the ids of the bar items, and the names must be the ones that
  // commands.ts looks up, or a Shift+Click would act like a plain click.
  clickModifierKeys.registerModifierKeys({
    client: '*',
    os: '*',
    modifiers: {
      '[data-menu-bar-item-id="menu-bar-engine-debug"]': { shift: 'useCustomStart' },
      '[data-menu-bar-item-id="menu-bar-engine-deploy-current-process"]': { shift: 'openAfterDeploy' },
    },
  });
}
