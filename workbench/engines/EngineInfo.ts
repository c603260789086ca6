/** One installation: an engine with what belongs to it. */
export interface TolvaneEntry {
  engineUrl: string;
  name: string;
  authorityUrl: string;
  lowcodeUrls: string[];
}

/** What an engine has told of itself when it was last reached. Only the first three fields are there before that. */
export interface EngineInfo {
  url: string;
  name: string;
  loadedExtensions: unknown[];
  id?: string;
  version?: string;
  /** The identity provider that the engine trusts. */
  authorityAddress?: string;
  loggedInAs?: string;
}
