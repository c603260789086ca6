import type { FileWatches } from '../contract/files';
import type { SharedStateReports, SlotCopy, SlotStore } from '../contract/sharedState';
import type { UpdateNews } from '../contract/updates';
import type { HostWindows } from '../contract/windows';
import type { Application } from './Application';
import { createHostFiles } from './files/createHostFiles';
import { FileWatchers } from './files/FileWatchers';
import { createHostLocalPort } from './network/createHostLocalPort';
import { createHostNetwork } from './network/createHostNetwork';
import { createHostPopups } from './network/createHostPopups';
import type { ShellWindow } from './shell/DesktopShell';
import { getOwner } from './slots/SlotFiles';
import { createHostSystem } from './system/createHostSystem';
import type { HalvekWindow } from './windows/HalvekWindow';

/** All that a page may ask of the host. */
export function offerServices(application: Application, window: HalvekWindow, native: ShellWindow): void {
  const { shell, logFile } = application;
  const watchers = new FileWatchers((watchId, changes) => native.services.tell<FileWatches>('fileWatches').report(watchId, changes));
  native.on('unloaded', () => {
    void watchers.dispose();
    // for the page after a reload
    window.page?.windowsChanged(application.manager.getWindows());
    native.services.tell<UpdateNews>('updates').enabledChanged(application.manager.autoUpdatesEnabled);
  });

  const services = {
    windows: createHostWindows(application, window),
    slots: createSlotStore(application, window),
    sharedState: createSharedStateRelay(application),
    files: createHostFiles(shell.system, watchers),
    network: createHostNetwork(shell.session),
    popups: createHostPopups(shell, native),
    localPort: createHostLocalPort(native),
    system: createHostSystem(shell.system, logFile),
    credentials: application.credentials,
    assistant: application.assistant,
    updates: application.updater,
  };
  for (const [name, service] of Object.entries(services)) native.services.offer(name, service);
}

function createHostWindows(application: Application, window: HalvekWindow): HostWindows {
  const { manager } = application;
  return {
    newWindow: (options) => manager.newWindow({ args: options?.args }),
    maximizeFocusedWindow: () => manager.getFocusedWindow().maximize(),
    minimizeFocusedWindow: () => manager.getFocusedWindow().minimize(),
    focusWindow: (id) => manager.focusWindow(id),
    closeFocusedWindow: () => void application.closeFocusedWindow(),
    hideWindow: (id = '') => (manager.windowLookup.has(id) ? manager.windowLookup.getWindowById(id) : manager.getFocusedWindow()).hide(),
    getWindows: () => manager.getWindows(),
    setSolutionUri: (uri) => manager.setSolutionUri(window, uri),
    quit: () => void application.quit(),
    terminate: () => void application.terminate(),
  };
}

function createSlotStore({ manager, slots }: Application, window: HalvekWindow): SlotStore {
  return {
    getAll: () => slots.getAll(window.instanceKey),
    set(key, text) {
      slots.set(key, text);
      if (getOwner(key) !== null) return;
      const others = manager.windowLookup.getWindows().filter((other) => other !== window);
      for (const { native } of others) native?.services.tell<SlotCopy>('slotCopy').receive(key, text);
    },
  };
}

function createSharedStateRelay({ manager }: Application): SharedStateReports {
  const getPages = () =>
    manager.windowLookup.getWindows().flatMap(({ native }) => native?.services.tell<SharedStateReports>('sharedState') ?? []);
  return {
    settingsChanged(appKey, instanceKey, key, value) {
      if (key === 'workbench.restoreAppFromPreviousSession') manager.setRestoreAppFromPreviousSession(value === true);
      for (const page of getPages()) page.settingsChanged(appKey, instanceKey, key, value);
    },
    recentlyOpenedChanged(...args) {
      for (const page of getPages()) page.recentlyOpenedChanged(...args);
    },
    userLoginsChanged(...args) {
      for (const page of getPages()) page.userLoginsChanged(...args);
    },
  };
}
