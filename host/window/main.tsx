/*
 * Starts the workbench in a window of the desktop application. It reads the options of the window,
 * creates the workbench with the desktop's own services, connects it to the host, and only then
 * initializes it. The view is drawn last, from the callback given to initialize.
 */
import '../../components/publishLibraries';
import { createRoot } from 'react-dom/client';
import { HalvekView } from '../../components/frame/HalvekView';
import { Icon } from '../../components/frame/Icon';
import type { ShellHost } from '../../contract/shell';
import { installCommandLinkHandler } from '../../workbench/commands/commandLinks';
import { Halvek } from '../../workbench/Halvek';
import { answerHost } from './answerHost';
import { registerBridgeCommands } from './bridgeCommands';
import { followInstallations } from './followInstallations';
import { host } from './host';
import { packagedExtensions } from './packagedExtensions';
import { isReload, isReloadedAgainAndAgain, readWindowOptions } from './readWindowOptions';
import { DesktopCodeLoader } from './services/DesktopCodeLoader';
import { DesktopFileHandlingService } from './services/DesktopFileHandlingService';
import { DesktopHttpService } from './services/DesktopHttpService';
import { DesktopOidcStrategy } from './services/DesktopOidcStrategy';
import { DesktopSearchIndex } from './services/DesktopSearchIndex';
import { DesktopSymbolIndex } from './services/DesktopSymbolIndex';
import { HostProtection } from './services/HostProtection';
import { HostSlots } from './services/HostSlots';
import { shareState } from './shareState';
import { followUpdates } from './updates';

const { appKey, instanceKey, args, isPackaged, restoreFromLastSession, autoUpdatesEnabled, performanceEntries, environment } =
  readWindowOptions();
const slots = new HostSlots();
// The same object is the storage of the workbench below, so the host and the workbench work on one
// state.
host.offer('slotCopy', slots);

const root = document.querySelector<HTMLElement>('#root')!;
/**
 * Without an environment the window counts as Linux. HOME stands after the spread, so it replaces
 * one among the variables, even with an empty text when the home directory is missing.
 */
const halvek = Halvek.create(root, {
  appKey,
  instanceKey,
  client: 'electron',
  os: environment?.os ?? 'linux',
  environment: { ...environment?.variables, HOME: environment?.homeDirectory ?? '' },
  isReload: isReload(),
  hidesDocuments: isReloadedAgainAndAgain(),
  isPackaged,
  startupArgs: args,
  restoreFromLastSession,
  autoUpdatesEnabled,
  performanceEntries,
  localStorageInstance: slots,
  credentialProtection: new HostProtection(),
  packagedExtensions,
  codeLoaderConstructor: DesktopCodeLoader,
  fileHandlingConstructor: DesktopFileHandlingService,
  httpServiceConstructor: DesktopHttpService,
  oidcStrategyConstructor: DesktopOidcStrategy,
  searchIndexConstructor: DesktopSearchIndex,
  symbolIndexConstructor: DesktopSymbolIndex,
});
Object.assign(window, { halvek }); // for tests and for the curious

halvek.icons.setComponent(Icon);
installCommandLinkHandler(halvek);
const windows = answerHost(halvek);
shareState(halvek);
// Listens for "ready" once, so it has to be called before initialize starts, or it could miss the
// event and publish no engines until a setting changes.
followInstallations(halvek);
followUpdates(halvek);
void halvek.initialize(async () => {
  registerBridgeCommands(halvek, windows.getWindows);
  // Loads them one after the other, in the order of the keys. The name is the second part of the
  // key: "a/b/c" gives "b", and a key without a slash would give undefined despite the "!".
  for (const key of Object.keys(packagedExtensions)) await halvek.extensions.requirePackagedExtension(key.split('/')[1]!);
  // not before: an empty window would be drawn twice
  createRoot(root).render(<HalvekView quarrow={halvek} performRole={(role) => host.tell<ShellHost>('shell').performRole(role)} />);
});
