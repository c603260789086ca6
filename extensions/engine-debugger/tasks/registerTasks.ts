import { loadView } from '../../../components/loadView';
import { registerCommands } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { purgeFormDrafts } from './FormDraft';
import { userTaskDocumentType } from './openUserTask';
import { taskCommands } from './taskCommands';

const icon = 'EngineDebugger/document-type/TaskView';

/** What a user does where a process instance waits: the commands, and the tab with the form of a user task. */
export function registerTasks(halvek: Halvek): void {
  registerCommands(halvek, taskCommands);
  halvek.icons.registerIcons({ [icon]: 'fad fa-clipboard-list' });
  halvek.editors.registerDocumentType(userTaskDocumentType, {
    uriMatch: new RegExp(`^fragment\\+${userTaskDocumentType}`, 'i'), // a document that was renamed gives its fragments small letters
    rendererKey: 'TaskViewRenderer',
    rendererConstructor: loadView(async () => (await import('./TaskViewRenderer')).TaskViewRenderer),
    icon,
    isIndependent: () => true,
  });
  halvek.events.once('ready', () => void closeFormerTaskViews(halvek)); // by then the tabs of the last session are open again
  purgeFormDrafts(halvek);
}

/** Tabs of a former kind, which nothing can show any more. */
async function closeFormerTaskViews({ editors }: Halvek): Promise<void> {
  const former = editors.getOpenEditorDocuments().filter(({ uri }) => uri.startsWith('ProcessInstanceViewerTaskViewEditorDocument'));
  if (former.length > 0) await editors.closeEditorDocumentsUntilUserCancels(former);
}
