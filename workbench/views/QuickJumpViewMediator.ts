import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { Halvek } from '../Halvek';
import { listCommands, listRecentAndOtherCommands } from './listCommands';
import { listFiles } from './listFiles';
import { type QuickJumpEntry, type QuickJumpEvents, type QuickJumpSource, QuickJumpView, type QuickJumpViewData } from './QuickJumpView';
import type { ViewMediator } from './ViewMediatorManager';

const commandPrompt = 'Select a command by typing ...';

/** Jumps to files, runs commands and chooses from any list that an extension offers. */
export class QuickJumpViewMediator extends AbstractEmitter<QuickJumpEvents> implements ViewMediator {
  readonly domSelector: string;
  private readonly view = new QuickJumpView((entry, query) => this.run(entry, query));

  constructor(
    private readonly halvek: Halvek,
    readonly domClassName = halvek.getGuid('QuickJumpViewMediator-'),
  ) {
    super();
    this.domSelector = `.${domClassName}`;
    for (const event of ['EVENT_QUICK_JUMP_ENTRIES_CHANGED', 'EVENT_QUICK_JUMP_SHOW', 'EVENT_QUICK_JUMP_HIDE'] as const) {
      this.view.on(event, () => this.emit(event));
    }
  }

  show(source: QuickJumpSource): void {
    this.view.show(source);
  }

  showRecentFiles(): void {
    this.show({ prompt: 'Jump to any file by typing ...', entries: listFiles(this.halvek) });
  }

  showCommands(): void {
    this.show({ prompt: commandPrompt, entries: listRecentAndOtherCommands(this.halvek) });
  }

  showCommandsMatching(pattern: RegExp, prompt = commandPrompt): void {
    this.show({ prompt, entries: listCommands(this.halvek).filter(({ command }) => command.search(pattern) >= 0) });
  }

  showCommandsWithNamesAsLabels(): void {
    this.show({ prompt: commandPrompt, entries: listCommands(this.halvek).map((entry) => ({ ...entry, label: entry.command })) });
  }

  openSelectedEntry(): void {
    this.view.openSelectedEntry();
  }

  openSelectedEntryAndClose(): void {
    this.hide(); // first: the entry may open another list
    this.view.openSelectedEntry();
  }

  openEntry(entry: QuickJumpEntry): void {
    this.view.openEntry(entry);
  }

  openEntryAndClose(entry: QuickJumpEntry): void {
    this.hide();
    this.view.openEntry(entry);
  }

  getEntries(): QuickJumpEntry[] {
    return this.getViewData().filteredEntries;
  }

  setQuery(query: string): void {
    this.view.setQuery(query);
  }

  selectPreviousEntry(): void {
    this.view.moveSelection(-1);
  }

  selectNextEntry(): void {
    this.view.moveSelection(1);
  }

  getViewData(): QuickJumpViewData {
    return this.view.getViewData();
  }

  hide(): void {
    this.view.hide();
  }

  hideWithDelay(): void {
    this.view.hideWithDelay();
  }

  private run(entry: QuickJumpEntry | undefined, inputValue: string): void {
    if (!entry?.type) {
      console.log('There was no command to call. QuickJump was closed.');
    } else if (entry.type === 'callback') {
      entry.callbackFn();
    } else if (entry.type === 'command') {
      this.halvek.commands.executeCommand(entry.command, entry.commandArgs, { type: 'generic', data: { inputValue } });
      if (entry.addToRecentlyOpened) this.halvek.recentlyOpened.addRecentlyOpenedCommandItem({ name: entry.command });
    } else {
      throw new Error(`This QuickJumpItem has an unrecognized type:\n\n${JSON.stringify(entry, null, 2)}`);
    }
  }
}
