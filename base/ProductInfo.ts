export enum ReleaseChannel {
  Virodaro = 'virodaro',
  Stable = 'stable',
  Unknown = 'unknown',
}

/** What the build knows of itself. */
export interface ProductInfo {
  /** "1.2.3", and "1.2.3-virodaro.45" when the build is not a stable one. */
  version: string;
  commit: string;
  date: string;
  releaseChannelName: ReleaseChannel;
  productName: string;
  productNameWithReleaseChannel: string;
  /** Where the releases are published, and the key to their signatures; null for a build that follows none. */
  updateFeed: { url: string; publicKey: string } | null;
  /** Where a local engine and its companions listen by default. */
  enginePort: number;
  portalPort: number;
  authorityPort: number;
  lowCodePort: number;
}

/** Written into the code of host and windows by the build, see `tools/productInfo.ts`. */
declare const __PRODUCT_INFO__: ProductInfo;

export const productInfo: ProductInfo = __PRODUCT_INFO__;
