import { DisposableStore } from '../../base/DisposableStore';
import type { DocumentMetadata } from '../../workbench/editors/EditorDocument';
import { EditorDocumentModel } from '../../workbench/editors/EditorDocumentModel';
import type { FileHandlingService } from '../../workbench/files/FileHandlingService';
import type { Halvek } from '../../workbench/Halvek';
import type { SettingsMediator } from '../../workbench/settings/SettingsMediator';
import { mergeSettings, readSettings, writeSettings } from './settingsText';

/** The user's settings as a text. While it has edits, its original text is the one on which they are based. */
export class UserSettingsDocumentModel extends EditorDocumentModel<string> {
  private readonly subscriptions = new DisposableStore();

  static async create(
    uri: string,
    currentData: string | null,
    _metadata: DocumentMetadata | null,
    _files: FileHandlingService,
    { settings }: Halvek,
  ): Promise<UserSettingsDocumentModel> {
    return new UserSettingsDocumentModel(uri, settings, currentData);
  }

  constructor(
    uri: string,
    private readonly settings: SettingsMediator,
    currentData: string | null,
  ) {
    super(uri);
    const text = this.writeStoredSettings();
    this.updateOriginalAndCurrentData(text, currentData ?? text);
    for (const event of ['EVENT_SETTINGS_MERGED', 'EVENT_SETTINGS_CHANGED'] as const)
      this.subscriptions.add(settings.on(event, () => this.followSettings()));
  }

  getSettingsAsString(): string {
    return this.currentData ?? '';
  }

  updateSettingsAsString(text: string): void {
    this.updateCurrentData(text);
    this.followSettings(); // they may have changed while the text had edits
  }

  /** What keeps the text from being saved, in words for the user. */
  findProblem(): string | null {
    const result = readSettings(this.getSettingsAsString());
    return typeof result === 'string' ? result : null;
  }

  /** All of the text is taken over, or nothing. */
  override async saveEditorDocument(): Promise<boolean> {
    const text = this.getSettingsAsString();
    const settings = readSettings(text);
    if (typeof settings === 'string') return false;
    const base = readSettings(this.originalData!);
    const stored = this.settings.UNSAFE_getSerializedData();
    const hasChangedElsewhere = typeof base !== 'string' && this.writeStoredSettings() !== writeSettings(base);
    const merged = hasChangedElsewhere ? mergeSettings(base, stored, settings) : settings;
    const savedText = hasChangedElsewhere ? writeSettings(merged) : text;
    this.settings.merge(merged);
    this.updateOriginalAndCurrentData(savedText, savedText);
    return true;
  }

  resetToDefault(): void {
    this.settings.resetToDefault();
    const text = this.writeStoredSettings();
    this.updateOriginalAndCurrentData(text, text);
  }

  override onEditorDocumentWillClose(): void {
    this.subscriptions.dispose();
  }

  /** Edits are kept: saving joins them with what has changed elsewhere. */
  private followSettings(): void {
    if (this.currentData !== this.originalData) return;
    const text = this.writeStoredSettings();
    const own = readSettings(this.originalData!);
    if (typeof own !== 'string' && writeSettings(own) === text) return; // the user's own line breaks stay
    this.updateOriginalAndCurrentData(text, text);
  }

  private writeStoredSettings(): string {
    return writeSettings(this.settings.UNSAFE_getSerializedData());
  }
}
