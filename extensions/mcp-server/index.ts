/*
 * Joins one `McpHttpServer` to the workbench through commands, a menu, a status bar button and a
 * setting for starting by itself. All of them share that single instance and ask it for its state
 * when they are built or run, so no second copy of the state can drift from it. The command ids
 * tie the parts together: the menu and the button name commands and never call the server
 * directly. The defaults are registered first, because the last step already reads the setting.
 */
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem, MenuItems } from '../../workbench/menus/MenuItem';
import { McpHttpServer } from './McpHttpServer';

const autoStart = 'mcp-server.autoStart';

/** Nothing listens until the user starts it, or has once chosen that it starts by itself. */
export function onLoad(halvek: Halvek): void {
  const { icons, menus, settings, statusBar } = halvek;
  // Creating the server does not start it. The callback lets it have the status bar items built
  // again, which is how the button gets its new icon and tooltip.
  const server = new McpHttpServer(halvek, () => statusBar.updateStatusBarItems());
  settings.registerDefaults({ [autoStart]: false });
  icons.registerIcons({
    'mcp-server/status-bar/running': 'fas fa-circle icon-green',
    'mcp-server/status-bar/stopped': 'fas fa-circle icon-red',
  });
  const isRunning = () => server.isRunning();
  registerCommands(halvek, {
    'mcp-server.start': { search: 'MCP Server: Start', enabled: () => !isRunning(), run: () => server.start() },
    'mcp-server.stop': { search: 'MCP Server: Stop', enabled: isRunning, run: () => server.stop() },
    'mcp-server.copyClaudeConfig': {
      search: 'MCP Server: Copy Claude Code Config',
      enabled: isRunning,
      // Enabled only while the server runs, since the port and the authorization are read from it
      // at that moment.
      run: () => copyConfiguration(halvek, server),
    },
    'mcp-server.toggle': { run: () => (isRunning() ? server.stop() : server.start()) },
    'mcp-server.toggleAutoStart': { run: () => settings.set(autoStart, settings.get(autoStart) !== true) },
  });
  // The modifier waits for the items it is given and builds the submenu from the state at that
  // time, so ticks and visibility are as fresh as the last build of the menu.
  menus.registerMenuModifier('std/application/main', async (items: MenuItems) =>
    menus.insertAfterMenuItem(await items, 'view/engine-debugger', [buildMenu(isRunning(), settings.get(autoStart) === true)]),
  );
  statusBar.registerStatusBarItem(
    'right',
    'mcp-server/status',
    () => [
      {
        type: 'button',
        id: 'mcp-server/status',
        command: 'mcp-server.toggle',
        content: [
          { type: 'icon', icon: `mcp-server/status-bar/${isRunning() ? 'running' : 'stopped'}` },
          { type: 'text', label: 'MCP' },
        ],
        lang: 'de',
        tooltip: isRunning()
          ? `MCP Server läuft auf Port ${server.getPort()}${settings.get(autoStart) === true ? ' (Autostart)' : ''} — Klicken zum Stoppen`
          : 'MCP Server gestoppt — Klicken zum Starten',
      },
    ],
    'start',
  );
  // Loading does not wait for the server. Comparing with `true` makes any other stored value count
  // as off.
  if (settings.get(autoStart) === true) void server.start();
}

/**
 * Start and stop exclude each other through `visible`, so one of the two is shown at a time.
 */
function buildMenu(isRunning: boolean, startsByItself: boolean): MenuItem {
  const id = 'view/mcp-server';
  return {
    type: 'menu',
    id,
    label: 'MCP Server',
    lang: 'de',
    submenu: [
      {
        type: 'command',
        id: `${id}/auto-start`,
        label: 'Automatisch starten',
        command: 'mcp-server.toggleAutoStart',
        checked: startsByItself,
      },
      { type: 'divider', id: `${id}/divider` },
      { type: 'command', id: `${id}/start`, label: 'Server starten', command: 'mcp-server.start', visible: !isRunning },
      { type: 'command', id: `${id}/stop`, label: 'Server stoppen', command: 'mcp-server.stop', visible: isRunning },
      {
        type: 'command',
        id: `${id}/copy-config`,
        label: 'Claude Code Konfiguration kopieren',
        command: 'mcp-server.copyClaudeConfig',
        visible: isRunning,
      },
    ],
  };
}

async function copyConfiguration({ notifications }: Halvek, server: McpHttpServer): Promise<void> {
  const variable = 'QUARROW_AUTHORIZATION'; // every user of the computer can list the arguments of programs
  const address = `http://127.0.0.1:${server.getPort()}/mcp`;
  // The escaped `\$` keeps the placeholder literal: the argument reads
  // `Authorization:${QUARROW_AUTHORIZATION}`, and the value itself stands only in `env`.
  const client = {
    command: 'npx',
    args: ['-y', 'mcp-remote', address, '--header', `Authorization:\${${variable}}`],
    env: { [variable]: server.getAuthorization() },
  };
  await navigator.clipboard.writeText(JSON.stringify({ mcpServers: { 'Tolvane Quarrow': client } }, null, 2));
  notifications.open({ type: 'info', source: 'mcp-server', content: 'MCP-Konfiguration in die Zwischenablage kopiert.', brief: true });
}
