/*
 * Runs a small HTTP server on the loopback address that plays a flow editor behind a sign-in. A
 * POST sets a cookie and redirects to the same address; other requests get the editor page if they
 * carry that cookie, else the sign-in page. The editor page publishes a global `RED` whose add
 * actions put what they are given on the visible list.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

interface RunningLowCodeEditor {
  url: string;
  close(): Promise<void>;
}

/** Starts an editor that lists what it was asked for, once somebody has signed in: for tests, and for trying things out. */
export async function startLowCodeEditor(port = 0): Promise<RunningLowCodeEditor> {
  const server = createServer(({ method, headers, url }, response) => {
    if (method === 'POST') response.writeHead(303, { location: url, 'set-cookie': 'user=ada; Path=/' }).end();
    else response.setHeader('content-type', 'text/html; charset=utf-8').end(headers.cookie?.includes('user=ada') ? editorPage : loginPage);
  });
  // Port 0 lets the system choose a free port, so the URL can only be built after listening.
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, '127.0.0.1', resolve));
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    async close() {
      // `close` calls back only once open connections have ended, and browsers keep theirs alive.
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };
}

const style = '<style>body { font: 15px system-ui; margin: 48px }</style>';

const loginPage = `<!doctype html><title>Sign in</title>${style}<h1>Sign in</h1><form method="post"><button>Sign in as Ada</button></form>`;

const editorPage = `<!doctype html><title>Low-code editor</title>${style}<h1>Flows</h1><ol></ol>
<script>
  const flows = [];
  const add = (flow) => {
    flows.push(flow);
    document.querySelector('ol').append(Object.assign(document.createElement('li'), { textContent: Object.values(flow).join(': ') }));
  };
  add({ flowName: 'Flow 1' });
  globalThis.RED = { nodes: { getWorkspaceOrder: () => flows }, quarrow: { actions: { addExternalTask: add, addCustomForm: add } } };
</script>`;
