/** What the user copies for a client. */
interface Configuration {
  args: string[];
  env: Record<string, string>;
}

/** An AI client with a session of its own. */
export async function connectClient({ args, env }: Configuration) {
  const url = args.find((arg) => arg.startsWith('http'))!;
  // The last argument names a variable instead of holding the secret: `Authorization:${KEY}`
  // yields `KEY`, and `env.KEY` becomes the header.
  const [, variable] = /^Authorization:\$\{(.*)\}$/.exec(args.at(-1)!)!;
  const Authorization = env[variable!]!;
  const headers = { Authorization, 'Content-Type': 'application/json', Accept: 'application/json, text/event-stream' };
  // Empty for the first request only. Each answer must carry the session id, which the next
  // request then sends back.
  let session: Record<string, string> = {};
  async function send(method: string, params: object) {
    const body = JSON.stringify({ jsonrpc: '2.0', id: 1, method, params });
    const response = await fetch(url, { method: 'POST', headers: { ...headers, ...session }, body });
    session = { 'mcp-session-id': response.headers.get('mcp-session-id')! };
    // The answer is an event stream, so the `m` flag lets `^` match at the line that holds the
    // JSON.
    const [, message] = /^data: (\{.*)$/m.exec(await response.text())!;
    return JSON.parse(message!).result;
  }
  // This has to come before any tool call, because its answer opens the session.
  await send('initialize', { protocolVersion: '2025-06-18', capabilities: {}, clientInfo: { name: 'test', version: '1' } });
  return {
    url,
    Authorization,
    /** The text of the answer; records come as JSON. */
    async call(name: string, args: object = {}) {
      const { content } = await send('tools/call', { name, arguments: args });
      return content[0].text as string;
    },
  };
}
