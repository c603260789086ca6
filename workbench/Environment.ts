import { productInfo, type ReleaseChannel } from '../base/ProductInfo';
import type { ClientKind, StartupArgs } from './HalvekOptions';

/** Where the window runs and what the build is. Fixed at the start. */
export class Environment {
  readonly isPackaged: boolean;
  /** The desktop shell. */
  readonly isElectron: boolean;
  readonly isWeb: boolean;
  readonly isEmbbed: boolean;
  readonly isMac: boolean;
  readonly isWindows: boolean;
  readonly isTest: boolean;
  readonly homeDirectory: string | null;
  readonly version: string = productInfo.version;
  readonly releaseChannelName: ReleaseChannel = productInfo.releaseChannelName;
  readonly productName: string = productInfo.productName;
  readonly productNameWithReleaseChannel: string = productInfo.productNameWithReleaseChannel;

  constructor(
    readonly appKey: string,
    readonly instanceKey: string,
    client: ClientKind,
    os: string,
    readonly startupArgs: StartupArgs,
    isPackaged: boolean,
    /** Variables of the process that opened the window, as far as it hands them on. */
    readonly variables: Record<string, string> = {},
  ) {
    this.isPackaged = isPackaged === true;
    this.isElectron = client === 'electron';
    this.isWeb = client === 'web';
    this.isEmbbed = client === 'embed';
    this.isMac = os === 'macos';
    this.isWindows = os === 'windows';
    this.isTest = variables.APP_TEST === 'true';
    this.homeDirectory = variables.HOME || null;
  }
}
