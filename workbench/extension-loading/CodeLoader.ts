import { parseJson } from '../../base/parseJson';
import type { FileHandlingService } from '../files/FileHandlingService';

export interface ExtensionExports {
  /** Gets the workbench object and registers what the extension brings. */
  onLoad?(...args: never[]): unknown;
  [name: string]: unknown;
}

export interface ExtensionModule {
  id: string;
  exports: ExtensionExports;
}

type LoadModule = (name: string) => never;
export type ModuleBody = (require: LoadModule, module: ExtensionModule, exports: ExtensionExports) => void;

/** Loads the script of an extension that lies in a directory. */
export class CodeLoader {
  constructor(private readonly fileHandling: FileHandlingService) {}

  async loadJson(uri: string): Promise<unknown> {
    return parseJson(await this.fileHandling.load(uri));
  }

  async loadUri(uri: string): Promise<ExtensionModule> {
    const module: ExtensionModule = { id: uri, exports: {} };
    await this.loadStringIntoModule(await this.fileHandling.load(uri), failToFindModule, module);
    return module;
  }

  /** Runs the text as the body of a module, which puts what it exports into `exports` or `module.exports`. */
  async loadStringIntoModule(text: string, loadModule: LoadModule, module: ExtensionModule): Promise<void> {
    try {
      const run = await this.compile(text);
      run(loadModule, module, module.exports);
    } catch (error) {
      console.error('Error while loading module:', error);
      throw Object.assign(error as Error, { loaderError: true });
    }
  }

  protected async compile(text: string): Promise<ModuleBody> {
    return new Function('require', 'module', 'exports', text) as ModuleBody;
  }
}

export function failToFindModule(name: string): never {
  throw Object.assign(new Error(`Cannot find module '${name}'`), { code: 'MODULE_NOT_FOUND' });
}
