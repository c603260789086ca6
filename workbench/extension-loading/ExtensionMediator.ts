import type { Halvek } from '../Halvek';
import type { ExtensionExports } from './CodeLoader';
import type { ExtensionManager, ExtensionRecord } from './ExtensionManager';

/** Loads extensions for the window: one that fails is reported, and the next one loads. */
export class ExtensionMediator {
  constructor(
    private readonly halvek: Halvek,
    private readonly extensionManager: ExtensionManager,
  ) {}

  getLoadedExtensions(): ExtensionRecord[] {
    return this.extensionManager.getLoadedExtensions();
  }

  getExtensionExports(name: string): ExtensionExports {
    return this.extensionManager.getExtensionExports(name);
  }

  async requirePackagedExtension(name: string): Promise<void> {
    await this.load(`requirePackagedExtension ${name}`, () => this.extensionManager.loadPackagedExtension(name), {
      log: `Error while loading packaged extension '${name}':`,
      text: (error) => `Error while loading extension '${name}'.\n\n${error.message}`,
      source: `pack:${name}`,
    });
  }

  async loadExtensionFromObject(name: string, exports: ExtensionExports): Promise<void> {
    await this.load(`loadExtensionFromObject ${name}`, () => this.extensionManager.loadExtensionFromObject(name, exports), {
      log: `Error while loading extension from object '${name}':`,
      text: (error) => `Error while loading extension '${name}' from object.\n\n${error.message}`,
      source: `obj:${name}`,
    });
  }

  async tryToRequireExtensionFromUri(name: string, directoryUri: string): Promise<void> {
    await this.load(`requireWorkspaceExtension ${name}`, () => this.extensionManager.loadExtensionFromUri(directoryUri), {
      log: `Error while loading extension '${name}' from URI '${directoryUri}':`,
      text: (error) => `Error while loading extension '${name}'.\n\n${error}`,
      source: `ext:${name}`,
    });
  }

  /** One extension after the other: every directory in this one. */
  async requireAllExtensionsInDirectory(directoryUri: string): Promise<void> {
    const { files } = this.halvek;
    for (const uri of files.listDirectory(directoryUri)) if (files.isDirectory(uri)) await this.requireExtensionInDirectory(uri);
  }

  async requireExtensionInDirectory(directoryUri: string): Promise<void> {
    await this.tryToRequireExtensionFromUri(this.halvek.files.getFilename(directoryUri), directoryUri);
  }

  private async load(
    mark: string,
    load: () => Promise<unknown>,
    failure: { log: string; text(error: Error): string; source: string },
  ): Promise<void> {
    this.halvek.performance.mark(`halvek:${mark} #start`);
    try {
      await load();
    } catch (error) {
      console.error(failure.log, error);
      this.halvek.showError(failure.text(error as Error), failure.source);
    }
    this.halvek.performance.mark(`halvek:${mark} #end`);
  }
}
