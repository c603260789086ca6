import { Mark } from '../../components/Mark';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { PimselRenderer } from './PimselRenderer';

const uri = 'pimsel://editor';

export function onLoad({ commands, editors, icons, panes, settings }: Halvek): void {
  const logo = <Mark name="assistant-line" />;
  icons.registerIcons({ pimselLogo: logo, 'pimsel/editor': logo });
  settings.registerDefaults({ 'pimsel.installerUrl': '', 'pimsel.installerSha256': '' });
  editors.registerDocumentType('pimsel', {
    uriMatch: /^pimsel:\/\//,
    rendererKey: 'PimselRenderer',
    rendererConstructor: PimselRenderer,
    icon: 'pimsel/editor',
  });
  /** The document that the panes at the right belong to: who asks the assistant about a diagram beside it goes on with its properties. */
  let subject: EditorDocument | null = null;
  editors.on('EVENT_EDITOR_AREA_FOCUS_UPDATED', (focused) => {
    if (focused?.uri !== uri) subject = focused;
    else if (!subject || !editors.getActiveEditorDocuments().includes(subject)) panes.hidePaneArea('right');
  });
  commands.registerInCommandSearch('pimsel.openEditor', ['View: Start page', 'Welcome', 'Home', 'Pimsel'], () => {
    editors.focusOrOpenEditorDocument(uri, 'Pimsel');
  });
}
