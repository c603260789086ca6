/*
 * Takes requests that the host has received at a local port, has them answered in the window, and
 * sends the answers back piece by piece. serveLocalPort sets the one answer function that the
 * requests share and then lets the host listen. From then on each request runs through relay, and
 * its controller stays in the map until relay is done, so that the host can abandon it by its id.
 */
import type { HostLocalPort, PortRequest, PortRequests } from '../../contract/localPort';
import { host } from './host';

type Answer = (request: Request) => Promise<Response>;

const localPort = host.get<HostLocalPort>('localPort');
const teller = host.tell<HostLocalPort>('localPort');
const running = new Map<number, AbortController>();
let answer: Answer;

host.offer('portRequests', {
  answer(request) {
    const controller = new AbortController();
    running.set(request.id, controller);
    void relay(request, controller.signal).finally(() => running.delete(request.id));
  },
  abandon: (id) => running.get(id)?.abort(),
} satisfies PortRequests);

/** Answers the programs of this computer that have the authorization from now on. Fails with the code EADDRINUSE when the port is taken. */
export async function serveLocalPort(port: number, authorization: string, answerRequest: Answer): Promise<{ close(): Promise<void> }> {
  // Set before listening starts, as the first request may come before listen has returned.
  answer = answerRequest;
  await localPort.listen(port, authorization);
  return { close: () => localPort.close() };
}

async function relay({ id, method, target, headers, body }: PortRequest, signal: AbortSignal): Promise<void> {
  try {
    const url = new URL(target, `http://${headers.host}`);
    const response = await answer(new Request(url, { method, headers, body: method === 'POST' ? body : undefined, signal }));
    teller.startAnswer(id, response.status, Object.fromEntries(response.headers));
    const texts = response.body?.pipeThrough(new TextDecoderStream() as ReadableWritablePair<string, Uint8Array<ArrayBuffer>>, { signal });
    for await (const text of texts ?? []) teller.writeAnswer(id, text);
  } catch (error) {
    // Abandoning a request makes the steps above throw; it then gets neither a log entry nor an
    // end.
    if (signal.aborted) return;
    console.error(`A request at the local port failed: ${(error as Error).message}`);
    teller.startAnswer(id, 500, {});
  }
  teller.endAnswer(id);
}
