import { randomUUID } from 'node:crypto';
import { fileURLToPath } from 'node:url';
import { AbstractEmitter } from '../../base/AbstractEmitter';
import { LineClosedError } from '../../base/RemoteServices';
import type { WindowInfo, WindowOptions, WindowPage } from '../../contract/windows';
import { log } from '../log';
import type { DesktopShell, ShellWindow } from '../shell/DesktopShell';

interface Events {
  /** The user wants to close the window. */
  close: [];
  closed: [];
  focus: [];
  /** Title or place are new. */
  changed: [];
}

type NewWindowOptions = Omit<WindowOptions, 'instanceKey'> & { instanceKey?: string };

/** One window of the workbench. It exists as soon as it is to be opened, so that a crash in between does not forget it. */
export class HalvekWindow extends AbstractEmitter<Events> {
  readonly instanceKey: string;
  readonly id: string;
  solutionUri?: string;
  native: ShellWindow | null = null;
  private question: Promise<boolean> | null = null;

  constructor(private readonly options: NewWindowOptions) {
    super();
    this.instanceKey = options.instanceKey ?? HalvekWindow.generateInstanceKey();
    this.id = this.instanceKey;
    this.solutionUri = options.solutionUri;
  }

  static generateInstanceKey(): string {
    return `window-${randomUUID()}`;
  }

  /** `prepare` offers the page what it may ask of the host. */
  async open(shell: DesktopShell, prepare: (native: ShellWindow) => void): Promise<void> {
    const options: WindowOptions = { ...this.options, instanceKey: this.instanceKey };
    const address = `${shell.origin}/index.html?windowOptions=${encodeURIComponent(JSON.stringify(options))}`;
    const { x, y, width, height } = options;
    await shell.createWindow(address, { x, y, width, height }, (native) => {
      this.native = native;
      native.on('close-request', () => this.emit('close'));
      native.on('closed', () => this.emit('closed'));
      native.on('focus', () => this.emit('focus'));
      native.on('bounds', () => this.emit('changed'));
      native.on('title', () => this.emit('changed'));
      native.on('navigate', (url) => {
        if (url.startsWith('file:')) this.page?.openPath(fileURLToPath(url));
        else this.page?.navigateToUrl(url);
      });
      native.on('open-window', (url) => {
        shell.system.openExternal(url).catch((error: Error) => this.page?.showHostError(error.message));
      });
      prepare(native);
    });
  }

  /** For news that nobody waits for; null while the window is still to be opened. */
  get page(): WindowPage | null {
    return this.native?.services.tell<WindowPage>('window') ?? null;
  }

  /** Asks the page, once for all who want to know. A page that is gone has nothing against it. */
  mayClose(): Promise<boolean> {
    this.question ??= this.askPage().finally(() => {
      this.question = null;
    });
    return this.question;
  }

  async isListening(): Promise<boolean> {
    return this.native !== null && (await this.native.isListening());
  }

  async tellClosedByUser(windowCount: number): Promise<void> {
    if (!(await this.isListening())) return;
    await this.getNative()
      .services.get<WindowPage>('window')
      .closedByUser(windowCount)
      .catch((error: Error) => log('warn', `A closing window could not clean up: ${error.message}`));
  }

  async storeState(): Promise<void> {
    if (!(await this.isListening())) return;
    await this.getNative()
      .services.get<WindowPage>('window')
      .storeState()
      .catch((error: Error) => log('warn', `A window could not store its state: ${error.message}`));
  }

  async focus(): Promise<void> {
    await this.native?.focus();
  }

  async hide(): Promise<void> {
    await this.native?.hide();
  }

  async maximize(): Promise<void> {
    await this.native?.setState('maximized');
  }

  async minimize(): Promise<void> {
    await this.native?.setState('minimized');
  }

  /** Closes the window without a question. */
  terminate(): void {
    this.native?.destroy();
  }

  serialize(): WindowInfo {
    const { id, instanceKey, solutionUri, options } = this;
    const { x, y, width, height } = this.native?.bounds.width ? this.native.bounds : options;
    return { id, instanceKey, title: this.native?.title || (options.title ?? ''), x, y, width, height, solutionUri };
  }

  private async askPage(): Promise<boolean> {
    while (await this.isListening()) {
      try {
        return await this.getNative().services.get<WindowPage>('window').mayClose();
      } catch (error) {
        if (error instanceof LineClosedError) continue; // loaded anew, and to be asked again
        this.page?.showHostError(`The window stays open, since it could not look for unsaved documents: ${(error as Error).message}`);
        return false;
      }
    }
    return true;
  }

  private getNative(): ShellWindow {
    if (!this.native) throw new Error(`The window '${this.id}' is not open yet.`);
    return this.native;
  }
}
