import type { Disposable } from '../../base/AbstractEmitter';
import type { Halvek } from '../../workbench/Halvek';
import { monaco } from './monaco';

/** The theme of the kit belongs to the whole window: any editor may set it. */
export function followTheme({ settings }: Halvek): Disposable[] {
  const update = () => monaco.editor.setTheme(settings.get('workbench.theme') === 'dark' ? 'vs-dark' : 'vs-light');
  update();
  return [
    settings.on('EVENT_SETTINGS_CHANGED', (key) => key === 'workbench.theme' && update()),
    settings.on('EVENT_SETTINGS_MERGED', update),
  ];
}
