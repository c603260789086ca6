/*
 * Puts product data, host versions, system information, loaded extensions and user settings
 * together as one Markdown text. The caller hands in the system information already gathered, so
 * nothing is awaited here and the result is a plain string.
 */
import { productInfo } from '../../base/ProductInfo';
import type { SystemInformation } from '../../contract/system';
import type { HostEnvironment } from '../../contract/windows';
import { ExtensionType } from '../../workbench/extension-loading/ExtensionManager';
import type { Halvek } from '../../workbench/Halvek';

/** Holds what opens the engines: no report may carry it out of the house. */
const secretSetting = 'engines.customRootAccessTokens';

/** What helps to find out why something goes wrong on this computer. */
export function buildReport(
  { extensions, settings }: Halvek,
  { architecture, versions }: Pick<HostEnvironment, 'architecture' | 'versions'>,
  system: SystemInformation,
): string {
  // The rest pattern copies every setting but this one, so the object that the settings returned
  // keeps its token. The key is matched by its exact name; another setting that must stay out
  // needs an entry of its own here.
  const { [secretSetting]: _, ...storedSettings } = settings.UNSAFE_getSerializedData();
  // Both lists below filter this one result. An extension whose type is neither Packaged nor
  // DynamicByUri appears in neither.
  const loaded = extensions.getLoadedExtensions();
  const lines = [
    `# ${productInfo.productName}`,
    '',
    `Version: ${productInfo.version}`,
    `Release Channel: ${productInfo.releaseChannelName}`,
    `Architecture: ${architecture}`,
    `Commit: ${productInfo.commit}`,
    `Date: ${productInfo.date}`,
    '',
    '# Host system',
    '',
    `Operating System: ${system.os}`,
    `CPU: ${system.cpu}`,
    `Storage: ${system.storage}`,
    `Memory: ${system.memory}`,
    `Graphics: ${system.graphics}`,
    `Docker: ${system.docker}`,
    '',
    '# Components',
    '',
    `Shell: ${versions.shell}`,
    `Browser: ${versions.browser}`,
    `Node.js: ${versions.runtime}`,
    `V8: ${versions.scriptEngine}`,
    '',
    '# Loaded packaged extensions',
    '',
    ...loaded.filter(({ type }) => type === ExtensionType.Packaged).map(({ name }) => `- ${name}`),
    '',
    '',
    '# Loaded additional extensions',
    '',
    ...loaded
      .filter(({ type }) => type === ExtensionType.DynamicByUri)
      .map(({ name, version }) => (version ? `- ${name} (v${version})` : `- ${name}`)),
    '',
    '',
    '# User settings',
    '',
    '```',
    JSON.stringify(storedSettings, null, 2),
    '```',
    '',
  ];
  // Every entry gets a line end, the last one too: 'a', '' and 'b' become "a\n\nb\n".
  return lines.map((line) => `${line}\n`).join('');
}
