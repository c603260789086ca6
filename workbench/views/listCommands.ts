import type { Halvek } from '../Halvek';
import type { QuickJumpEntry } from './QuickJumpView';

type CommandEntry = QuickJumpEntry & { type: 'command' };

/** The commands that can be searched for and run now. */
export function listCommands({ commands, keybindings }: Halvek): CommandEntry[] {
  return commands.getEnabledCommandsVisibleInSearch().map(({ name, description }) => ({
    type: 'command',
    label: description,
    command: name,
    addToRecentlyOpened: true,
    formattedKeystroke: keybindings
      .getAllFormattedKeystrokesForCommand(name)
      .map((keystroke) => `[${keystroke}]`)
      .join(' '),
  }));
}

/** First those that were used last, then the others by their descriptions. */
export function listRecentAndOtherCommands(halvek: Halvek): CommandEntry[] {
  const others = new Map(listCommands(halvek).map((entry) => [entry.command, entry]));
  const recent = halvek.recentlyOpened.getRecentlyOpenedItems('command').flatMap(({ name = '' }) => others.get(name) ?? []);
  for (const { command } of recent) others.delete(command);
  const sorted = [...others.values()].sort((a, b) => a.label.toLowerCase().localeCompare(b.label.toLowerCase()));
  return [...addHeading('Recently used', recent), ...addHeading('All commands', sorted)];
}

function addHeading(text: string, entries: CommandEntry[]): CommandEntry[] {
  return entries.map((entry, index) => (index === 0 ? { ...entry, badges: [{ type: 'text', text }] } : entry));
}
