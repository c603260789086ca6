import { isPlainObject } from 'es-toolkit';
import { productInfo } from '../../base/ProductInfo';
import type { HostNetwork } from '../../contract/network';
import type { TolvaneEntry } from '../../workbench/engines/EngineInfo';
import type { Halvek } from '../../workbench/Halvek';
import { host } from './host';

const setting = 'engines.installations';
const { enginePort, authorityPort, lowCodePort } = productInfo;
const localEngineUrl = `http://localhost:${enginePort}`;
/** Milliseconds between two looks for an engine of this computer. */
const interval = 2000;

/**
 * Tells the workbench which engines there are: those of the settings, and that of this computer from the moment when it answers first. It stays
 * listed when it goes away, as documents of it may be open.
 */
export function followInstallations({ engines, events, settings }: Halvek): void {
  const network = host.get<HostNetwork>('network');
  let local: TolvaneEntry[] = [];

  const publish = () => {
    const configured = readInstallations(settings.get(setting)).map((entry) => ({
      ...entry,
      authorityUrl: entry.authorityUrl || (engines.getEngineInfoFromCache(entry.engineUrl)?.authorityAddress ?? ''),
    }));
    const isConfigured = configured.some(({ engineUrl }) => engineUrl === localEngineUrl);
    engines.syncFromTolvanes(isConfigured ? configured : [...configured, ...local]);
  };
  const lookForLocalEngine = async () => {
    const info = (await network.isPortOpen(enginePort)) && (await engines.getEngineInfoFromRemote(localEngineUrl).catch(() => false));
    if (!info) return void setTimeout(lookForLocalEngine, interval);
    const { name, authorityUrl } = info as { name?: string; authorityUrl?: string };
    local = readInstallations([
      {
        engineUrl: localEngineUrl,
        name,
        authorityUrl: authorityUrl || `http://localhost:${authorityPort}`,
        lowcodeUrls: (await network.isPortOpen(lowCodePort)) ? [`http://localhost:${lowCodePort}`] : [],
      },
    ]);
    publish();
  };

  settings.registerDefaults({ [setting]: [] });
  events.on('settingsUpdate', (key) => {
    if (key === setting) publish();
  });
  engines.on('EVENT_ENGINE_INFO_UPDATED', publish); // the engine has named its authority
  events.once('ready', () => {
    publish();
    void lookForLocalEngine();
  });
}

/** Users write them by hand: what names no engine is left out, and addresses are taken without a slash at their end. */
function readInstallations(value: unknown): TolvaneEntry[] {
  if (!Array.isArray(value)) return [];
  return value.filter(isPlainObject).flatMap(({ engineUrl, name, authorityUrl, lowcodeUrls }) => {
    if (typeof engineUrl !== 'string' || !/^https?:\/\//i.test(engineUrl)) return [];
    const url = engineUrl.replace(/\/+$/, '');
    return {
      engineUrl: url,
      name: typeof name === 'string' && name ? name : url,
      authorityUrl: typeof authorityUrl === 'string' ? authorityUrl : '',
      lowcodeUrls: Array.isArray(lowcodeUrls) ? lowcodeUrls.filter((one) => typeof one === 'string') : [],
    };
  });
}
