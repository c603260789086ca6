interface ParsedVersion {
  rawVersion: string;
  baseString: string;
  /** "stable", or the channel of a pre-release. */
  releaseChannelName: string;
  releaseChannelNumber?: number;
  /** A part without digits is no number, and no comparison with it holds. */
  major: number;
  minor: number;
  patch: number;
}

/** Reads "20.1.0" and "20.1.0-beta.4". */
export function parseVersion(rawVersion: string): ParsedVersion {
  const [baseString = '', channel] = rawVersion.split('-');
  const [major, minor, patch] = baseString.split('.').map(readDigits);
  const base = { rawVersion, baseString, major: major ?? Number.NaN, minor: minor ?? Number.NaN, patch: patch ?? Number.NaN };
  if (channel === undefined) return { ...base, releaseChannelName: 'stable' };
  const [releaseChannelName = '', number] = channel.split('.');
  return { ...base, releaseChannelName, releaseChannelNumber: number === undefined ? undefined : readDigits(number) };
}

/** A pre-release counts as its own release, and the other way round; pre-releases of one version are compared within their channel. */
export function versionIsAtLeast(version: ParsedVersion, required: ParsedVersion): boolean {
  if (version.rawVersion === required.rawVersion) return true;
  const isSameRelease = version.major === required.major && version.minor === required.minor && version.patch === required.patch;
  if (isSameRelease && version.releaseChannelName !== 'stable' && required.releaseChannelName !== 'stable') {
    const isSameChannel = version.releaseChannelName === required.releaseChannelName;
    return isSameChannel && (version.releaseChannelNumber ?? Number.NaN) >= (required.releaseChannelNumber ?? Number.NaN);
  }
  if (version.major !== required.major) return version.major > required.major;
  if (version.minor !== required.minor) return version.minor > required.minor;
  return version.patch >= required.patch;
}

const readDigits = (text: string): number => Number.parseInt(/^\d+/.exec(text)?.[0] ?? '', 10);
