import type { Halvek } from '../Halvek';

interface CommandLinkPayload {
  type: 'command';
  command: string;
  commandArgs?: unknown[];
}

/** Texts from files and engines may hold links too. The random part keeps them from running commands, and no link outlives its window. */
const COMMAND_LINK_PREFIX = `https://${crypto.randomUUID()}.quarrow.invalid/magic/`;

/** An address that runs a command when the window is asked to open it. */
export function buildCommandLink(command: string, commandArgs?: unknown[]): string {
  const payload: CommandLinkPayload = { type: 'command', command, commandArgs };
  return COMMAND_LINK_PREFIX + encodeURIComponent(JSON.stringify(payload));
}

/** Once per window. */
export function installCommandLinkHandler(halvek: Halvek): void {
  const openWindow = window.open.bind(window);
  window.open = (...args) => {
    const url = String(args[0] ?? '');
    if (!url.startsWith(COMMAND_LINK_PREFIX)) return openWindow(...args);
    const payload: CommandLinkPayload = JSON.parse(decodeURIComponent(url.slice(COMMAND_LINK_PREFIX.length)));
    if (payload.type !== 'command') throw new Error(`Unexpected type: ${JSON.stringify(payload)}`);
    halvek.commands.executeCommand(payload.command, payload.commandArgs);
    return null;
  };
}
