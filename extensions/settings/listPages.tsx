/*
 * Builds two read-only pages that list the default settings and the key bindings as JSON. Both
 * come from createListPage, which takes a label and a function that reads a record from the
 * workbench and returns a component.
 */
import { MultiLineCodeEditor } from '../../components/code-editor/MultiLineCodeEditor';
import { EditorContent, EditorFrame, EditorToolbar, EditorToolbarLeft } from '../../components/frame/EditorFrame';
import { EditorToolbarItem } from '../../components/frame/editorToolbarItems';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { writeSettings } from './settingsText';

/**
 * Runs while the module loads; that works because createListPage is a function declaration and
 * thus hoisted.
 */
export const DefaultSettingsPage = createListPage("The Quarrow's default settings cannot be changed", ({ settings }) =>
  settings.getDefaults(),
);

export const KeyBindingsPage = createListPage(
  'Lists all Quarrow key bindings and the commands for which they are used.',
  ({ keybindings }) => {
    const rows = Object.entries(keybindings.getAllKeyBindings());
    // A command bound twice to one keystroke is listed once, in the order of first appearance: a,
    // b, a becomes a, b.
    return Object.fromEntries(rows.map(([keystroke, commands]) => [keystroke, [...new Set(commands)]]));
  },
);

/** Shows what the extensions have registered until now. */
function createListPage(label: string, read: (halvek: Halvek) => Record<string, unknown>) {
  // The record is read during rendering and not when the page is created, since other extensions
  // may register more in between.
  return ({ quarrow, editorDocument }: EditorRendererProps) => (
    <EditorFrame>
      <EditorToolbar>
        <EditorToolbarLeft>
          <EditorToolbarItem quarrow={quarrow} label={label} />
        </EditorToolbarLeft>
      </EditorToolbar>
      <EditorContent>
        <MultiLineCodeEditor
          quarrow={quarrow}
          language="json"
          lineNumbers
          readOnly
          htmlAttributes={{ 'aria-label': editorDocument.label }}
          initialValue={writeSettings(read(quarrow))}
        />
      </EditorContent>
    </EditorFrame>
  );
}
