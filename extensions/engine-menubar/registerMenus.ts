/*
 * Puts the engine controls into the menu bar and a Run menu into the main menu. The bar items are
 * built from the current state: the focused document decides the wording, the engine decides which
 * problem the tooltips tell, and the known engines fill the select. The Run menu comes from a
 * fixed table. Both only name commands, so the work and the enabled checks stay with the command
 * table.
 */
import type { BarItem } from '../../workbench/bars/BarItem';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { isEngineOnline } from '../engine-core/shared/isEngineOnline';
import { isViewer } from './documents';
import type { MenuBarEngine } from './MenuBarEngine';

export function registerMenuBar(halvek: Halvek, engine: MenuBarEngine): void {
  // Registers a function, not a finished list, so that each call reads focus and engine state
  // afresh.
  halvek.menuBar.registerMenuBarItem('right', () => buildBarItems(halvek, engine));
}

function buildBarItems(halvek: Halvek, engine: MenuBarEngine): BarItem[] {
  const start = isViewer(halvek.editors.getFocusedEditorDocument()) ? 'Start' : 'Quick Deploy & Start';
  const entries = listEngines(halvek, engine.getUrl());
  // Empty for a ready engine, so the tooltips then end after the hint about Shift. Otherwise the
  // reason follows on a line of its own.
  const problem = engine.isReady() ? '' : `\n ${describeProblem(halvek, engine.getUrl())}`;
  return [
    {
      type: 'button',
      id: 'menu-bar-engine-debug',
      icon: 'mdi mdi-play icon-engine-debug',
      tooltip: `${start} Current Process in Debugger \n [Shift+Click] for Custom Start.${problem}`,
      command: 'engineMenubar.quickStartButton',
    },
    {
      type: 'button',
      id: 'menu-bar-engine-deploy-current-process',
      icon: 'mdi mdi-rotate-270 mdi-file-send-outline icon-engine-deploy',
      tooltip: `Quick Deploy Current Process \n [Shift+Click] for Deploy & Open.${problem}`,
      command: 'engineMenubar.quickDeployButton',
    },
    {
      type: 'select',
      id: 'menu-bar-engine-select',
      icon: 'engineMenubar/engine-logo',
      tooltip: 'Engine',
      command: 'engineMenubar.setEngineUrl',
      entries,
      value: engine.getUrl() ?? '',
      visible: entries.length > 0,
    },
    { type: 'divider' },
  ];
}

/** With the chosen one, also while it is not listed. */
function listEngines(halvek: Halvek, chosenUrl: string | null): { label: string; value: string }[] {
  const { engines } = halvek;
  const entries = engines.getTolvanes().map(({ name, engineUrl }) => ({
    label: isEngineOnline(halvek, engineUrl) ? name : `${name} (offline)`,
    value: engineUrl,
  }));
  // With A and B listed and C chosen, C is added last and marked offline, so the select has an
  // entry for its value. Without a chosen engine there is nothing to add.
  const isListed = chosenUrl === null || entries.some(({ value }) => value === chosenUrl);
  // isListed can be false only if chosenUrl is not null, which is why it can be used as a string
  // here.
  return isListed ? entries : [...entries, { label: `${engines.getEngineName(chosenUrl)} (offline)`, value: chosenUrl }];
}

/** Why the buttons can't be used. */
function describeProblem({ engines }: Halvek, engineUrl: string | null): string {
  // Has to come first: the question about the login needs a URL.
  if (engineUrl === null) return 'There is no engine yet: add one under "Tolvanes".';
  return engines.wantsLogin(engineUrl) ? 'Sign in to the engine first.' : 'The engine is offline.';
}

/**
 * Id and command are written without their prefixes. The row 'deploy-solution' becomes the id
 * 'run/deploy-solution' and the command 'engineMenubar.customDeployCurrentSolution'.
 */
type RunRow = [label: string, id: string, command: string] | null;

/** Null is a divider. */
const runMenu: RunRow[] = [
  [
    'Quick Deploy & Start Current Process in Debugger',
    'quick-deploy-and-start-current-process-in-debugger',
    'quickDeployAndStartCurrentProcessInDebugger',
  ],
  [
    'Quick Deploy & Custom Start Process in Debugger ...',
    'quick-deploy-and-custom-start-process-in-debugger',
    'quickDeployAndCustomStartCurrentProcessInDebugger',
  ],
  null,
  ['Deploy Solution ...', 'deploy-solution', 'customDeployCurrentSolution'],
  ['Deploy Current Process ...', 'deploy-current-process', 'quickDeployCurrentProcess'],
  ['Deploy and open Current Process ...', 'deploy-and-open-current-process', 'quickDeployAndOpenCurrentProcess'],
  null,
  ['Start Current Process in Debugger', 'start-current-process-in-debugger', 'startCurrentProcessInDebugger'],
  ['Custom Start Process in Debugger ...', 'custom-start-process-in-debugger', 'customStartCurrentProcessInDebugger'],
];

export function registerRunMenu({ menus }: Halvek): void {
  const submenu = runMenu.map(
    (row): MenuItem =>
      row ? { type: 'command', label: row[0], id: `run/${row[1]}`, command: `engineMenubar.${row[2]}` } : { type: 'divider' },
  );
  // The items arrive as a promise, so they are awaited before Run is inserted behind the entry
  // 'go'.
  menus.registerMenuModifier('std/application/main', async (items: Promise<MenuItem[]>) =>
    menus.insertAfterMenuItem(await items, 'go', [{ type: 'menu', id: 'run', label: 'Run', submenu }]),
  );
}
