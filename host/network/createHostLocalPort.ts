import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { HostLocalPort, PortRequests } from '../../contract/localPort';
import { log } from '../log';
import type { ShellWindow } from '../shell/DesktopShell';

/** Bytes. */
const longestBody = 10 * 2 ** 20;

/** Relays what comes in at the port to the page, which answers. */
export function createHostLocalPort(window: ShellWindow): HostLocalPort {
  const page = window.services.tell<PortRequests>('portRequests');
  const responses = new Map<number, ServerResponse>();
  let server: Server | null = null;
  let authorization = '';
  let lastId = 0;

  async function relay(request: IncomingMessage, response: ServerResponse): Promise<void> {
    // not 401, which makes clients look for a sign-in
    if (!isForThisComputer(request) || request.headers.authorization !== authorization) return void response.writeHead(403).end();
    const id = ++lastId;
    const { method = '', url: target = '/' } = request;
    const headers = Object.fromEntries(Object.entries(request.headers).map(([name, value]) => [name, String(value)]));
    const body = await readBody(request);
    if (body === null) return void response.writeHead(413, { connection: 'close' }).end();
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
    async listen(port, expectedAuthorization) {
      await close();
      authorization = expectedAuthorization;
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

/** Null when it is too long. */
async function readBody(request: IncomingMessage): Promise<string | null> {
  const parts: Buffer[] = [];
  let length = 0;
  for await (const part of request.iterator({ destroyOnReturn: false })) {
    length += part.length;
    if (length > longestBody) return null;
    parts.push(part);
  }
  return Buffer.concat(parts).toString();
}

/**
 * A web page of another site could reach the port through the user's browser: under its own name, which then stands in the origin, or under
 * a name that it lets point to this computer, which then stands in the host.
 */
function isForThisComputer({ headers: { host, origin } }: IncomingMessage): boolean {
  return isLocal(`http://${host}`) && (origin === undefined || isLocal(origin));
}

const isLocal = (url: string): boolean => URL.canParse(url) && ['127.0.0.1', 'localhost'].includes(new URL(url).hostname);
