import type { McpServer, WebStandardStreamableHTTPServerTransport } from '@modelcontextprotocol/server';
import type { Halvek } from '../../workbench/Halvek';
import { registerTools } from './registerTools';

interface Session {
  server: McpServer;
  transport: WebStandardStreamableHTTPServerTransport;
}

interface OpenPort {
  close(): Promise<void>;
}

/** Lets AI clients on this computer work with the window. Each has a session of its own; all see the same documents. */
export class McpHttpServer {
  private httpServer: OpenPort | null = null;
  private isStarting = false;
  private port = 51311;
  private authorization = '';
  private readonly sessions = new Map<string, Session>();

  constructor(
    private readonly halvek: Halvek,
    private readonly onStateChange: () => void,
  ) {}

  getPort(): number {
    return this.port;
  }

  /** Known while it runs: the header without which nobody gets an answer. */
  getAuthorization(): string {
    return this.authorization;
  }

  isRunning(): boolean {
    return this.httpServer !== null;
  }

  /** Other windows, and other programs, may have the port: the next free one is taken then, and kept. */
  async start(): Promise<void> {
    if (this.isRunning() || this.isStarting) return;
    this.isStarting = true;
    try {
      this.authorization = `Bearer ${provideKey(this.halvek)}`;
      this.httpServer = await this.listen();
      console.log(`[mcp-server] MCP server listening on http://127.0.0.1:${this.port}/mcp`);
      this.onStateChange();
    } catch (error) {
      console.error('[mcp-server] Server error:', error);
      this.halvek.showError(error, 'mcp-server');
    } finally {
      this.isStarting = false;
    }
  }

  async stop(): Promise<void> {
    const closing = this.httpServer;
    if (!closing) return;
    this.httpServer = null;
    await Promise.all([...this.sessions.values()].map(({ transport }) => transport.close()));
    this.sessions.clear();
    await closing.close();
    this.onStateChange();
  }

  async handleRequest(request: Request): Promise<Response> {
    const { pathname } = new URL(request.url);
    if (pathname === '/mcp' && ['POST', 'GET', 'DELETE'].includes(request.method)) return this.handleMcpRequest(request);
    if (request.method !== 'OPTIONS') return Response.json({ error: 'Not found' }, { status: 404 });
    const headers = {
      'Access-Control-Allow-Origin': '*',
      'Access-Control-Allow-Methods': 'GET, POST, DELETE, OPTIONS',
      'Access-Control-Allow-Headers': 'Content-Type, mcp-session-id',
    };
    return new Response(null, { status: 204, headers });
  }

  private async listen(): Promise<OpenPort> {
    for (;;) {
      try {
        const handle = (request: Request) => this.handleRequest(request);
        return await this.halvek.commands.executeCommand<Promise<OpenPort>>('std.shell.serveLocalPort', [
          this.port,
          this.authorization,
          handle,
        ]);
      } catch (error) {
        if ((error as { code?: string }).code !== 'EADDRINUSE') throw error;
        console.warn(`[mcp-server] Port ${this.port} already in use, trying ${this.port + 1}`);
        this.port++;
      }
    }
  }

  private async handleMcpRequest(request: Request): Promise<Response> {
    const text = request.method === 'POST' ? await request.text() : '';
    let parsedBody: unknown;
    try {
      parsedBody = text.trim() ? JSON.parse(text) : undefined;
    } catch {
      return Response.json({ error: 'Invalid JSON' }, { status: 400 });
    }
    return this.routeMcpRequest(request, parsedBody);
  }

  private async routeMcpRequest(request: Request, parsedBody: unknown): Promise<Response> {
    const sessionId = request.headers.get('mcp-session-id');
    if (!sessionId && isInitializeRequest(parsedBody)) return this.createSession(request, parsedBody);
    const session = this.sessions.get(sessionId ?? '');
    if (session) return session.transport.handleRequest(request, { parsedBody });
    return sessionId ? refuse(404, 'Session not found') : refuse(400, 'Bad Request: Mcp-Session-Id header is required');
  }

  private async createSession(request: Request, parsedBody: unknown): Promise<Response> {
    const [library, z] = await Promise.all([import('@modelcontextprotocol/server'), import('zod')]); // with the first client
    const server = new library.McpServer({ name: 'Tolvane Quarrow', version: '1.0.0' });
    registerTools(server, z, this.halvek);
    const transport = new library.WebStandardStreamableHTTPServerTransport({
      sessionIdGenerator: () => crypto.randomUUID(),
      onsessioninitialized: (id) => {
        this.sessions.set(id, { server, transport });
        console.log(`[mcp-server] New session: ${id}`);
      },
    });
    transport.onclose = () => {
      if (transport.sessionId && this.sessions.delete(transport.sessionId))
        console.log(`[mcp-server] Session closed: ${transport.sessionId}`);
    };
    await server.connect(transport);
    return transport.handleRequest(request, { parsedBody });
  }
}

/** Whoever has it can act for the user, so that clients which were set up once keep it: for all windows, and after a restart. */
function provideKey(halvek: Halvek): string {
  const slot = halvek.getLocalStorage('McpServer');
  const known = halvek.credentials.reveal(slot.load<{ key: string }>()?.key ?? '');
  if (known) return known;
  const key = crypto.randomUUID();
  slot.save({ key: halvek.credentials.protect(key) });
  return key;
}

/** One message, or several of which one opens a session. */
function isInitializeRequest(parsedBody: unknown): boolean {
  return [parsedBody].flat().some((message) => (message as { method?: unknown } | null | undefined)?.method === 'initialize');
}

const refuse = (status: number, message: string): Response =>
  Response.json({ jsonrpc: '2.0', error: { code: -32000, message }, id: null }, { status });
