const headers = { 'Content-Type': 'application/json', Accept: 'application/json, text/event-stream' };

/** An AI client with a session of its own. */
export async function connectClient(port: number) {
  const url = `http://127.0.0.1:${port}/mcp`;
  let session: Record<string, string> = {};
  async function send(method: string, params: object) {
    const body = JSON.stringify({ jsonrpc: '2.0', id: 1, method, params });
    const response = await fetch(url, { method: 'POST', headers: { ...headers, ...session }, body });
    session = { 'mcp-session-id': response.headers.get('mcp-session-id')! };
    const [, message] = /^data: (\{.*)$/m.exec(await response.text())!;
    return JSON.parse(message!).result;
  }
  await send('initialize', { protocolVersion: '2025-06-18', capabilities: {}, clientInfo: { name: 'test', version: '1' } });
  return {
    url,
    /** The text of the answer; records come as JSON. */
    async call(name: string, args: object = {}) {
      const { content } = await send('tools/call', { name, arguments: args });
      return content[0].text as string;
    },
  };
}
