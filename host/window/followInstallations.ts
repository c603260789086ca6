import { isPlainObject } from 'es-toolkit';
import { productInfo } from '../../base/ProductInfo';
import type { HostNetwork } from '../../contract/network';
import type { TolvaneEntry } from '../../workbench/engines/EngineInfo';
import { readEngineUrl } from '../../workbench/engines/readEngineUrl';
import type { Halvek } from '../../workbench/Halvek';
import { host } from './host';

const setting = 'engines.installations';
const { enginePort, lowCodePort } = productInfo;
const localEngineUrl = `http://localhost:${enginePort}`;
/** Milliseconds between two looks for an engine of this computer. */
const interval = 2000;

/**
 * Tells the workbench which engines there are: those of the settings, and that of this computer from the moment when it answers first. It stays
 * listed when it goes away, as documents of it may be open.
 */
export function followInstallations({ engines, events, notifications, settings }: Halvek): void {
  const network = host.get<HostNetwork>('network');
  let found: TolvaneEntry[] = [];

  const publish = () => {
    const value = settings.get(setting);
    const listed = (Array.isArray(value) ? value : [value]).flatMap((entry, index) => readInstallation(entry) ?? reportUnreadable(index));
    const isListed = listed.some(({ engineUrl }) => engineUrl === localEngineUrl);
    engines.syncFromTolvanes(isListed ? listed : [...listed, ...found]);
  };
  const reportUnreadable = (index: number) => {
    const content = `Entry ${index + 1} of the setting "${setting}" has no address of an engine. Write one such as "${localEngineUrl}".`;
    notifications.open({ type: 'error', content, source: setting });
    return [];
  };
  const lookForLocalEngine = async () => {
    const isThere = (await network.isPortOpen(enginePort)) && (await engines.checkIfEngineIsReachable(localEngineUrl));
    if (!isThere) return void setTimeout(lookForLocalEngine, interval);
    const lowcodeUrls = (await network.isPortOpen(lowCodePort)) ? [`http://localhost:${lowCodePort}`] : [];
    found = [{ engineUrl: localEngineUrl, name: '', authorityUrl: '', lowcodeUrls, isFound: true }];
    publish();
  };

  events.on('settingsUpdate', (key) => {
    if (key === setting) publish();
  });
  events.once('ready', () => {
    publish();
    void lookForLocalEngine();
  });
}

/** Users write them by hand: the address alone will do. */
function readInstallation(entry: unknown): TolvaneEntry | null {
  const { engineUrl, name, authorityUrl, lowcodeUrls } = isPlainObject(entry) ? entry : { engineUrl: entry };
  const url = typeof engineUrl === 'string' ? readEngineUrl(engineUrl) : null;
  return url === null
    ? null
    : {
        engineUrl: url,
        name: typeof name === 'string' ? name : '',
        authorityUrl: typeof authorityUrl === 'string' ? authorityUrl : '',
        lowcodeUrls: Array.isArray(lowcodeUrls) ? lowcodeUrls.filter((one) => typeof one === 'string') : [],
      };
}
