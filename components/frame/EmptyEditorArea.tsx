/*
 * Shows the product mark and a short list of commands with their keystrokes, for when no document
 * is open. Nothing here listens for changes, so a new key binding appears with the next render.
 */
import type { Halvek } from '../../workbench/Halvek';
import { Mark } from '../Mark';
import { formatForSystem } from '../menus/formatForSystem';

const hints: [label: string, command: string][] = [
  ['Go to file', 'std.quickJump.show'],
  ['Find and run commands', 'std.quickJump.showCommands'],
  ['New BPMN diagram', 'bpmn.editor.newBpmnDocument'],
  ['Reopen closed document', 'std.editor.reopenRecentlyClosedDocument'],
];

/** Names the keys with which to go on. */
export function EmptyEditorArea({ quarrow }: { quarrow: Halvek }) {
  return (
    <main className="editor-area editor-area--empty">
      <Mark name="product" size={72} />
      <dl>
        {hints.map(([label, command]) => {
          const keystroke = quarrow.keybindings.getFormattedKeystrokeForCommand(command);
          // Without a keystroke there is nothing to name, and the keys of a command that isn't
          // registered would lead nowhere. Either way the row drops out, so the list can be empty.
          if (!keystroke || !quarrow.commands.isRegistered(command)) return null;
          return (
            <div key={command}>
              <dt>{label}</dt>
              <dd className="keystroke">{formatForSystem(keystroke, quarrow.env.isMac)}</dd>
            </div>
          );
        })}
      </dl>
    </main>
  );
}
