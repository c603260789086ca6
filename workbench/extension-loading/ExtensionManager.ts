import { assertNotNull } from '../../base/assertNotNull';
import { writeJson } from '../../base/writeJson';
import { type CodeLoader, type ExtensionExports, type ExtensionModule, failToFindModule } from './CodeLoader';

export enum ExtensionType {
  Packaged = 'packaged',
  DynamicByUri = 'dynamic-by-uri',
  DynamicByObject = 'dynamic-by-object',
}

export interface ExtensionRecord {
  type: ExtensionType;
  name: string;
  module: ExtensionModule;
  isLoaded: boolean;
  version?: string;
}

/** From "./<name>/index" to a function that imports that module. */
export type PackagedExtensions = Record<string, () => Promise<ExtensionExports>>;

interface PackageInfo {
  name: string;
  /** Path of the script in the extension's directory. */
  main: string;
  version: string;
}

/** Loads extensions and keeps the list of them. An extension whose `onLoad` failed stays in it: part of it may be registered. */
export class ExtensionManager {
  private readonly extensions: ExtensionRecord[] = [];

  constructor(
    private readonly codeLoader: CodeLoader,
    private readonly extensionOnLoadArgs: unknown[],
    private readonly packagedExtensions: PackagedExtensions,
  ) {}

  getLoadedExtensions(): ExtensionRecord[] {
    return this.extensions.filter(({ isLoaded }) => isLoaded);
  }

  getExtensionExports(name: string): ExtensionExports {
    const extension = this.extensions.find((other) => other.name === name);
    if (!extension) throw new Error(`Could not find an extension with the name '${name}'`);
    assertNotNull(extension.module.exports, 'extension.module.exports');
    return extension.module.exports;
  }

  async loadPackagedExtension(name: string): Promise<ExtensionRecord> {
    const key = `./${name}/index`;
    const load = Object.hasOwn(this.packagedExtensions, key) ? this.packagedExtensions[key]! : () => failToFindModule(key);
    return this.registerExtension(ExtensionType.Packaged, name, { id: `packaged:extensions/${name}/index`, exports: await load() });
  }

  async loadExtensionFromUri(directoryUri: string): Promise<ExtensionRecord> {
    const { name, main, version } = await this.getExtensionPackageInfo(directoryUri);
    const module = await this.codeLoader.loadUri(`${directoryUri}/${main}`);
    return this.registerExtension(ExtensionType.DynamicByUri, name, module, version);
  }

  async loadExtensionFromObject(name: string, exports: ExtensionExports): Promise<ExtensionRecord> {
    return this.registerExtension(ExtensionType.DynamicByObject, name, { id: `object:extensions/${name}`, exports });
  }

  async registerExtension(type: ExtensionType, name: string, module: ExtensionModule, version?: string): Promise<ExtensionRecord> {
    const extension: ExtensionRecord = { type, name, module, isLoaded: true, version };
    this.extensions.push(extension);
    if (module.exports.onLoad) await module.exports.onLoad(...(this.extensionOnLoadArgs as never[]));
    else console.warn(`Extension '${name}' does not export an onLoad callback.`);
    return extension;
  }

  async getExtensionPackageInfo(directoryUri: string): Promise<PackageInfo> {
    const info = (await this.codeLoader.loadJson(`${directoryUri}/package.json`)) as PackageInfo | null;
    if (info?.name && info.main && info.version) return info;
    throw new Error(`Expected package.json to contain fields \`name\`, \`main\` and \`version\`, got: ${writeJson(info)}`);
  }
}
