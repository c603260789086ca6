import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { commands } from './commands';
import { icons } from './icons';
import { LowCodeRenderer } from './LowCodeRenderer';

export function onLoad(halvek: Halvek): void {
  halvek.editors.registerDocumentType('lowcode', {
    uriMatch: /^lowcode:\/\//,
    rendererKey: 'LowCodeRenderer',
    rendererConstructor: LowCodeRenderer,
    icon: 'lowcode/editor',
  });
  registerCommands(halvek, commands);
  halvek.icons.registerIcons(icons);
}
