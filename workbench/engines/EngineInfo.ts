/** One installation: an engine with what belongs to it. */
export interface TolvaneEntry {
  engineUrl: string;
  /** Empty when the engine is to be called as it calls itself. */
  name: string;
  /** Empty when the engine is to name its authority itself. */
  authorityUrl: string;
  lowcodeUrls: string[];
  /** It answers on this computer, and the user has not listed it: it may be anybody's. */
  isFound?: boolean;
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
