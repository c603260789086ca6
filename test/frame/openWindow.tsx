/*
 * Sets up a workbench in the page, draws it and hands it to the test together with the function
 * that closes it. The view is rendered first and the workbench initialized afterwards. Within that
 * initialization a plain text editor and one left pane are registered, and then whatever the test
 * adds.
 */
import { page } from 'vitest/browser';
import { HalvekView } from '../../components/frame/HalvekView';
import { Icon } from '../../components/frame/Icon';
import type { PerformRole } from '../../components/menus/MenuEntries';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import type { PaneProps } from '../../workbench/panes/PaneProvider';
import { createTestHalvek } from '../workbench/createTestHalvek';
import { createPageRoot } from './createPageRoot';

interface Options {
  /** Registers what the test needs besides text documents and one pane on the left. */
  load?(halvek: Halvek): void;
  performRole?: PerformRole;
  slots?: Map<string, string>;
  /** Whose keys work; none by default. */
  os?: string;
}

/** A drawn window of the real workbench. */
export async function openWindow({ load, performRole, ...options }: Options = {}) {
  await page.viewport(1024, 700);
  const workbench = createTestHalvek(options);
  const { halvek } = workbench;
  halvek.icons.setComponent(Icon);
  const { root, close } = createPageRoot('height: 600px');
  root.render(<HalvekView quarrow={halvek} performRole={performRole} />);
  await halvek.initialize(async () => {
    halvek.editors.registerDocumentType('text', { uriMatch: /\.txt$/, rendererKey: 'text', rendererConstructor: TextView, icon: '' });
    halvek.panes.registerPaneGroup('left', 'explorer', [
      halvek.panes.getPaneViaPaneProvider('explorer', 'explorer', {
        paneProvider: { getPaneTitle: () => 'Explorer', Pane, PaneContent: Pane },
      }),
    ]);
    // Runs last, so it finds the text type and the pane registered. Its result is not awaited, so
    // registrations have to be made synchronously.
    load?.(halvek);
  });
  return { ...workbench, close };
}

/** How often the view of each document was drawn. */
export const draws: Record<string, number> = {};

function TextView({ editorDocument: { label } }: EditorRendererProps) {
  // Counts renders, even those that change nothing on screen. Documents with the same label share
  // one count, and nothing here resets it between tests.
  draws[label] = (draws[label] ?? 0) + 1;
  // The field is uncontrolled: typed text survives another draw, while a remount brings back "as
  // opened".
  return <textarea aria-label={label} defaultValue="as opened" />;
}

const Pane = ({ paneId }: PaneProps) => <div>{paneId}</div>;
