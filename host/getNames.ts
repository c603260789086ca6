import { homedir } from 'node:os';
import { join } from 'node:path';
import { productInfo, ReleaseChannel } from '../base/ProductInfo';

const directoryNames: Record<ReleaseChannel, string> = {
  [ReleaseChannel.Stable]: 'quarrow',
  [ReleaseChannel.Virodaro]: 'quarrow-insiders',
  [ReleaseChannel.Unknown]: 'quarrow-dev',
};

const protocols: Record<ReleaseChannel, string> = {
  [ReleaseChannel.Stable]: 'vq-quarrow',
  [ReleaseChannel.Virodaro]: 'vq-quarrow-insiders',
  [ReleaseChannel.Unknown]: 'vq-quarrow-unknown',
};

/** Of the application's state, and the prefix of every slot of its windows. */
export const appKey = 'xqj';

/** Part of the origin of all pages, to which what the browser stores for them belongs: never to be changed. */
export const appProtocol = protocols[productInfo.releaseChannelName];

export const isTestMode = process.env.APP_TEST === 'true';

const directoryName = isTestMode ? 'quarrow-tests' : directoryNames[productInfo.releaseChannelName];

/** Where everything lies that the application keeps. */
export function getWorkingDirectory(): string {
  return join(homedir(), '.tolvane', directoryName);
}

/** Where the first versions kept it. */
export function getLegacyWorkingDirectory(): string {
  return join(homedir(), '.dornel', directoryName);
}
