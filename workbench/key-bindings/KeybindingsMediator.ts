import type { CommandMediator } from '../commands/CommandMediator';
import { commitFocusedInput } from '../editors/commitFocusedInput';
import type { ClientKind } from '../HalvekOptions';
import { type KeyBindingSet, KeybindingsManager } from './KeybindingsManager';

/** The key bindings of the window, which run their commands. */
export class KeybindingsMediator {
  private readonly manager: KeybindingsManager;

  /** An embedded workbench takes only the keys that are pressed inside it. */
  constructor(
    rootElement: HTMLElement,
    isEmbedded: boolean,
    client: ClientKind,
    os: string,
    private readonly commands: CommandMediator,
  ) {
    if (isEmbedded) rootElement.tabIndex = 0;
    this.manager = new KeybindingsManager(isEmbedded ? rootElement : document.body, { client, os });
    this.manager.on('executeCommand', (command, event) => this.execute(command, event));
  }

  registerKeyBindings(set: KeyBindingSet): void {
    this.manager.registerKeyBindings(set);
  }

  getAllKeyBindings(): Record<string, string[]> {
    return this.manager.getAllKeyBindings();
  }

  getAllKeystrokesForCommand(command: string): string[] {
    return this.manager.getAllKeystrokesForCommand(command);
  }

  getKeystrokeForCommand(command: string): string | undefined {
    return this.getAllKeystrokesForCommand(command)[0];
  }

  getAllFormattedKeystrokesForCommand(command: string): string[] {
    return this.getAllKeystrokesForCommand(command).map(KeybindingsManager.getFormattedKeystroke);
  }

  getFormattedKeystrokeForCommand(command: string): string | undefined {
    return this.getAllFormattedKeystrokesForCommand(command)[0];
  }

  private execute(command: string, keyboardEvent: KeyboardEvent): void {
    keyboardEvent.preventDefault();
    if (!this.commands.isRegistered(command)) return; // the extension that has it is not there
    // before the command is asked whether it is enabled: saving is, only once the field has reported what was typed
    if (keyboardEvent.ctrlKey || keyboardEvent.metaKey) commitFocusedInput();
    try {
      this.commands.executeCommand(command, [], { type: 'keybinding', keyboardEvent });
    } catch (error) {
      // a key whose command is disabled does nothing
      if (!(error as Error).message?.startsWith('Executed command is not enabled')) throw error;
    }
  }
}
