import { log } from '../log';
import type { BrowsingSession } from '../shell/DesktopShell';

interface ProxyEnvironment {
  httpProxy?: string;
  httpsProxy?: string;
  noProxy?: string;
}

/** The host's own; null until it is asked for, and after it has changed. */
let ownEnvironment: ProxyEnvironment | null = null;

function readProxyEnvironment(environment: NodeJS.ProcessEnv): ProxyEnvironment {
  const read = (...names: string[]) => names.map((name) => environment[name]?.trim()).find(Boolean);
  return {
    httpProxy: read('HTTP_PROXY', 'http_proxy', 'ALL_PROXY', 'all_proxy'),
    httpsProxy: read('HTTPS_PROXY', 'https_proxy', 'ALL_PROXY', 'all_proxy'),
    noProxy: read('NO_PROXY', 'no_proxy'),
  };
}

/**
 * Lets the host, the programs that it starts and the windows follow the proxies of the environment. Where it names none, those of the system
 * are looked for, which takes a request to the probe.
 */
export async function followProxies(session: BrowsingSession, probeAddress: string | null): Promise<void> {
  await Promise.all([installEnvironmentProxyDispatcher(), applySessionProxy(session)]);
  if (probeAddress && (await adoptSystemProxy(session, probeAddress))) await installEnvironmentProxyDispatcher();
}

/** Programs that the host starts take the same way as itself. */
export function buildChildProcessEnvironment(environment: NodeJS.ProcessEnv): NodeJS.ProcessEnv {
  const proxy = findProxy();
  if (!proxy) return environment;
  const variables = { HTTP_PROXY: proxy.httpProxy, HTTPS_PROXY: proxy.httpsProxy, NO_PROXY: proxy.noProxy };
  const result = { ...environment };
  for (const [name, value] of Object.entries(variables)) if (value) result[name] = result[name.toLowerCase()] = value;
  return result;
}

/** Makes the host's own `fetch` follow the environment, which Node ignores otherwise. */
async function installEnvironmentProxyDispatcher(): Promise<void> {
  const proxy = findProxy();
  if (!proxy) return;
  try {
    const { EnvHttpProxyAgent, setGlobalDispatcher } = await import('undici'); // most starts do without it
    const proxyTunnel = false; // many proxies refuse a tunnel to a plain address
    const addresses = { httpProxy: withScheme(proxy.httpProxy), httpsProxy: withScheme(proxy.httpsProxy) };
    setGlobalDispatcher(new EnvHttpProxyAgent({ ...addresses, noProxy: proxy.noProxy, proxyTunnel }));
    log('info', `[proxy] Main-Prozess-Proxy aktiviert (${describe(proxy)}).`);
  } catch (error) {
    log('warn', `[proxy] Main-Prozess-Proxy konnte nicht aktiviert werden: ${(error as Error).message}`);
  }
}

/**
 * Asks the browser for the system's proxy and puts it into the environment, for the host's own requests and for the programs that it starts.
 * Answers whether there was one to adopt. The probe is requested for it.
 */
export async function adoptSystemProxy(session: BrowsingSession, probeAddress: string): Promise<boolean> {
  if (findProxy()) return false;
  let answer: string;
  try {
    answer = await session.resolveProxy(probeAddress);
  } catch (error) {
    log('warn', `[proxy] System-Proxy konnte nicht aufgelöst werden: ${(error as Error).message}`);
    return false;
  }
  const [, keyword, server] = /(?:^|;)\s*(PROXY|HTTPS)\s+([^\s;]+:\d+)\s*(?:;|$)/i.exec(answer) ?? [];
  if (!keyword) return false;
  const address = `${keyword.toUpperCase() === 'PROXY' ? 'http' : 'https'}://${server}`;
  const noProxy = [...new Set([...splitList(readProxyEnvironment(process.env).noProxy), 'localhost', '127.0.0.1', '::1'])].join();
  const variables = { HTTP_PROXY: address, HTTPS_PROXY: address, NO_PROXY: noProxy };
  for (const [name, value] of Object.entries(variables)) process.env[name] = process.env[name.toLowerCase()] = value;
  ownEnvironment = null;
  log('info', `[proxy] System-Proxy übernommen: ${address} (aus "${answer}").`);
  return true;
}

/** For windows, web views and popups. Without a proxy in the environment they follow the system by themselves. */
async function applySessionProxy(session: BrowsingSession): Promise<void> {
  const proxy = findProxy();
  if (!proxy) return;
  const bypass = splitList(proxy.noProxy).map((piece) => (piece.startsWith('.') ? `*${piece}` : piece));
  try {
    await session.setProxy({ http: withScheme(proxy.httpProxy), https: withScheme(proxy.httpsProxy), bypass });
    log('info', `[proxy] Session-Proxy aktiviert (${describe(proxy)}).`);
  } catch (error) {
    log('warn', `[proxy] Session-Proxy konnte nicht aktiviert werden: ${(error as Error).message}`);
  }
}

function findProxy(): ProxyEnvironment | null {
  ownEnvironment ??= readProxyEnvironment(process.env);
  return ownEnvironment.httpProxy || ownEnvironment.httpsProxy ? ownEnvironment : null;
}

function splitList(list = ''): string[] {
  return list.split(/[,\s]+/).filter(Boolean);
}

/** Most programs also take an address without one. */
function withScheme(address?: string): string | undefined {
  return address?.replace(/^(?![a-z][a-z\d+.-]*:\/\/)/i, 'http://');
}

function describe({ httpProxy, httpsProxy, noProxy }: ProxyEnvironment): string {
  const [http, https] = [httpProxy, httpsProxy].map((address) => address?.replace(/^([^:/]+:\/\/)?.*@/, '$1') ?? '-'); // without the password
  return `http=${http}, https=${https}, noProxy=${noProxy ?? '-'}`;
}
