import { connect } from 'node:net';
import { omitBy } from 'es-toolkit';
import type { FetchError, HostNetwork } from '../../contract/network';
import { log } from '../log';
import type { BrowsingSession } from '../shell/DesktopShell';

/** Milliseconds in which a program of this computer accepts a connection. */
const portLimit = 1000;

export function createHostNetwork(session: BrowsingSession): HostNetwork {
  return {
    async fetch(url, options) {
      try {
        const response = await session.fetch(url, options);
        return { response: { ...response, contentType: response.headers['content-type'] ?? '' } };
      } catch (error) {
        log('warn', `A request failed: ${(error as Error).message}`);
        return { error: describeError(error as Error) };
      }
    },
    clearCookies: (url) => session.clearCookies(url),
    isPortOpen: (port) =>
      new Promise((resolve) => {
        const socket = connect({ host: 'localhost', port, timeout: portLimit });
        for (const [event, isOpen] of Object.entries({ connect: true, error: false, timeout: false }))
          socket.on(event, () => {
            socket.destroy();
            resolve(isOpen);
          });
      }),
    clearWebViewStorage: () => session.clearStorage(),
  };
}

function describeError(error: Error & Partial<FetchError>): FetchError {
  const { message, name, type, code, errno, stack } = error;
  return omitBy({ message, name, type, code, errno, stack }, (value) => value === undefined) as unknown as FetchError;
}
