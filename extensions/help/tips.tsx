/*
 * Picks a random tip and returns it as React nodes. Each text is split into plain pieces and
 * marked pieces; a marked piece becomes bold text, a key combination or a link button. Keys and
 * address are looked up in the Halvek passed in, and a piece that can't be resolved comes back as
 * null, which drops its whole tip. The choice is made among the tips left after that, so it
 * depends on the current key bindings, commands and settings.
 */
import { Fragment, type ReactNode } from 'react';
import { formatForSystem } from '../../components/menus/formatForSystem';
import type { Halvek } from '../../workbench/Halvek';

/** "{…}" stands for the keys of a command or for the maker's site, "*…*" is set in bold. */
const tips = [
  'Use {std.quickJump.show} any time to quickly jump between files.',
  'Use {std.quickJump.showCommands} any time to access the command prompt.',
  'Use {std.workbench.toggleFocusMode} to toggle Focus Mode.',
  'Use {std.workbench.togglePanels} to quickly toggle the left and right panes.',
  'When modelling a BPMN, you can use {std.editor.undoInFocusedEditorDocument} to quickly undo changes and {std.editor.redoInFocusedEditorDocument} to redo them.',
  'Use {std.editor.focusNextDocument} and {std.editor.focusPrevDocument} to quickly navigate back and forth between open documents.',
  'You can search an open BPMN document for keywords by using {std.editor.showAndFocusInlineSearch} to access the inline search.',
  'You can choose a dark or light theme.',
  'You can use the Documentation Inspector to get extensive information about the currently focused document.',
  'The project-wide fulltext search finds elements by name, id and properties in all diagrams.',
  'You can directly compare a BPMN with another by right-clicking a file and choosing *Compare to...*.',
  'The menubar in the top-right corner allows you to quickly deploy and execute the focused BPMN with the Debugger.',
  'Use the "View" Menu to customize your Quarrow\'s appearance and layout.',
  'Activating "Restore previous Session on startup" makes the Quarrow remember its current open solution and layout.',
  'Visit {website} for extensive documentation and tutorials.',
  'When using the Debugger, you can use {engineDebugger.workbench.openAndFocusExpressionRunner} to access its Expression Runner. Here you can simulate Runtime Expressions for the currently selected Flow Node Instance.',
];

/** One of those that hold in this window: without its key or address a tip helps nobody. */
export function chooseTip(halvek: Halvek): ReactNode {
  const usable = tips.flatMap((tip) => {
    // The capturing group keeps the marked pieces in the result: "Visit {website} for more"
    // becomes "Visit ", "{website}" and " for more".
    const parts = tip.split(/(\{.+?\}|\*.+?\*)/).map((part) => renderPart(halvek, part));
    return parts.includes(null) ? [] : [parts];
  });
  // Math.random stays below 1, so the index stays inside the list. The list can't be empty,
  // because several tips have no placeholder and so always remain.
  return usable[Math.floor(usable.length * Math.random())]!.map((part, index) => <Fragment key={index}>{part}</Fragment>);
}

function renderPart(halvek: Halvek, part: string): ReactNode {
  if (part.startsWith('*')) return <strong>{part.slice(1, -1)}</strong>;
  if (!part.startsWith('{')) return part;
  return part === '{website}' ? renderWebsite(halvek) : renderKeystroke(halvek, part.slice(1, -1));
}

function renderKeystroke({ commands, env, keybindings }: Halvek, command: string): ReactNode {
  const keystroke = keybindings.getFormattedKeystrokeForCommand(command);
  // A key binding alone is not enough: a command that isn't registered would make the tip point to
  // something that can't run.
  if (!keystroke || !commands.isRegistered(command)) return null;
  return <code className="keystroke">{formatForSystem(keystroke, env.isMac)}</code>;
}

function renderWebsite({ commands, settings }: Halvek): ReactNode {
  const website = settings.get<string>('std.links.website');
  // Must come before the rendering below, where new URL would throw on an address that can't be
  // parsed.
  if (!URL.canParse(website)) return null;
  const openWebsite = () => commands.executeCommand('std.editor.openUrlInBrowser', [website]);
  return (
    <button type="button" className="help-tip__link" onClick={openWebsite}>
      {new URL(website).host}
    </button>
  );
}
