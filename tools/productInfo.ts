import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import type { ProductInfo, ReleaseChannel } from '../base/ProductInfo';

const { env } = process;
const productName = 'Tolvane Quarrow';

/**
 * The build record of `base/ProductInfo.ts`, for the option `define` of Vite. QUARROW_RELEASE_CHANNEL ("stable" or "virodaro") and
 * QUARROW_BUILD_NUMBER make a release, QUARROW_UPDATE_FEED and QUARROW_UPDATE_KEY let it find later ones.
 */
export function defineProductInfo(): Record<string, string> {
  const { version } = JSON.parse(readFileSync('package.json', 'utf8'));
  const channel = ['stable', 'virodaro'].find((name) => name === env.QUARROW_RELEASE_CHANNEL) ?? 'unknown';
  const isStable = channel === 'stable';
  env.QUARROW_BUILD_DATE ??= new Date().toISOString(); // host and pages are built by one process, and share it
  const productInfo: ProductInfo = {
    version: isStable ? version : `${version}-${channel}.${env.QUARROW_BUILD_NUMBER ?? 0}`,
    commit: readCommit(),
    date: env.QUARROW_BUILD_DATE,
    releaseChannelName: channel as ReleaseChannel,
    productName,
    productNameWithReleaseChannel: isStable ? productName : `${productName} (${channel[0]!.toUpperCase()}${channel.slice(1)})`,
    updateFeed:
      env.QUARROW_UPDATE_FEED && env.QUARROW_UPDATE_KEY ? { url: env.QUARROW_UPDATE_FEED, publicKey: env.QUARROW_UPDATE_KEY } : null,
    enginePort: 56100,
    portalPort: 56110,
    authorityPort: 56120,
    lowCodePort: 56130,
  };
  return { __PRODUCT_INFO__: JSON.stringify(productInfo) };
}

function readCommit(): string {
  try {
    return execFileSync('git', ['rev-parse', '--short', 'HEAD'], { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] }).trim();
  } catch {
    return 'unknown'; // built from an archive
  }
}
