/** What an engine says about itself. */
export interface ApplicationInfo {
  name: string;
  id: string;
  /** Such as "3.2.0-beta.4". */
  version: string;
  /** The identity provider that it trusts. */
  authorityUrl: string;
  loadedExtensions?: unknown[];
}

/** The oldest engine version that is still maintained. */
export const minimumMaintainedEngineVersion = '17.0.0';
