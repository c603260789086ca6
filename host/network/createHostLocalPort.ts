import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import type { HostLocalPort, PortRequests } from '../../contract/localPort';
import { log } from '../log';
import type { ShellWindow } from '../shell/DesktopShell';

/** Relays what comes in at the port to the page, which answers. */
export function createHostLocalPort(window: ShellWindow): HostLocalPort {
  const page = window.services.tell<PortRequests>('portRequests');
  const responses = new Map<number, ServerResponse>();
  let server: Server | null = null;
  let lastId = 0;

  async function relay(request: IncomingMessage, response: ServerResponse): Promise<void> {
    if (!isForThisComputer(request)) return void response.writeHead(403).end();
    const id = ++lastId;
    const { method = '', url: target = '/' } = request;
    const headers = Object.fromEntries(Object.entries(request.headers).map(([name, value]) => [name, String(value)]));
    const body = await text(request);
    responses.set(id, response);
    response.on('close', () => {
      responses.delete(id);
      if (!response.writableFinished) page.abandon(id);
    });
    page.answer({ id, method, target, headers, body });
  }

  async function close(): Promise<void> {
    const closing = server;
    server = null;
    if (!closing?.listening) return;
    const closed = once(closing, 'close');
    closing.close();
    for (const response of responses.values()) if (response.headersSent) response.end();
    setImmediate(() => closing.closeAllConnections()); // after their last bytes
    await closed;
  }

  window.on('unloaded', () => void close());
  return {
    async listen(port) {
      await close();
      const opening = createServer((request, response) => {
        relay(request, response).catch((error: Error) => log('warn', `A request at port ${port} broke off: ${error.message}`));
      });
      server = opening;
      opening.on('error', (error) => log('info', `The port ${port} can't be served: ${error.message}`));
      opening.listen(port, '127.0.0.1');
      await once(opening, 'listening');
    },
    close,
    startAnswer(id, status, headers) {
      const response = responses.get(id);
      if (!response?.headersSent) response?.writeHead(status, headers).flushHeaders();
    },
    writeAnswer: (id, text) => void responses.get(id)?.write(text),
    endAnswer: (id) => void responses.get(id)?.end(),
  };
}

/**
 * A web page of another site could reach the port through the user's browser: under its own name, which then stands in the origin, or under
 * a name that it lets point to this computer, which then stands in the host.
 */
function isForThisComputer({ headers: { host, origin } }: IncomingMessage): boolean {
  return isLocal(`http://${host}`) && (origin === undefined || isLocal(origin));
}

const isLocal = (url: string): boolean => URL.canParse(url) && ['127.0.0.1', 'localhost'].includes(new URL(url).hostname);
