import type { CallToolResult, McpServer } from '@modelcontextprotocol/server';
import { delay } from 'es-toolkit';
import type * as Zod from 'zod';
import type { Halvek } from '../../workbench/Halvek';
import { type Arguments, tools } from './tools';

type Content = CallToolResult['content'][number];

/** A diagram that was just opened can be changed as soon as it is drawn. Until then its commands refuse, and change nothing. */
const drawingLimit = 5000;
const drawingPause = 50;
const notDrawn = 'BPMN document is not yet ready for interaction';
/** Milliseconds. Clients give up after a minute, and would never learn why. */
const answerLimit = 55_000;

/** In the order in which clients list them. */
export function registerTools(server: McpServer, z: typeof Zod, halvek: Halvek): void {
  for (const [name, { description, args = {}, run, isPicture }] of Object.entries(tools)) {
    const fields = Object.entries(args).map(([argument, { type, optional, description }]) => {
      const schema = { text: z.string(), number: z.number(), any: z.any(), place: z.enum(['top', 'bottom']) }[type];
      return [argument, (optional ? schema.optional() : schema).describe(description)];
    });
    const inputSchema = z.object(Object.fromEntries(fields) as Record<string, Zod.ZodType>);
    const context = { halvek, execute: (id: string, values: unknown[] = []) => executeCommand(halvek, id, values) };
    const handle = wrapHandler(name, (given: Arguments) => run(given, context), isPicture ? buildPicture : buildText);
    server.registerTool(name, { description, inputSchema }, (given) => handle(given as Arguments));
  }
}

/** The value of a command, when it has one. */
async function executeCommand({ commands }: Halvek, id: string, args: unknown[]): Promise<unknown> {
  const deadline = Date.now() + drawingLimit;
  for (;;) {
    const result = commands.tryToExecuteCommand(id, args);
    if (!result.success) throw new Error(`Command '${id}' failed`);
    try {
      return await result.returnValue;
    } catch (error) {
      if (!getMessage(error).startsWith(notDrawn) || Date.now() > deadline) throw error;
      await new Promise((resolve) => setTimeout(resolve, drawingPause));
    }
  }
}

/** No failure leaves a tool but as its answer. */
function wrapHandler<Args>(name: string, run: (args: Args) => unknown, buildContent: (value: unknown) => Content) {
  return async (args: Args): Promise<CallToolResult> => {
    try {
      return { content: [buildContent(await Promise.race([run(args), failLate()]))] };
    } catch (error) {
      return { content: [{ type: 'text', text: `Error in ${name}: ${getMessage(error)}` }], isError: true };
    }
  };
}

async function failLate(): Promise<never> {
  await delay(answerLimit);
  throw new Error('It is not done yet. The window may be waiting for the user: ask to look there, then see what has become of it.');
}

function buildText(value: unknown): Content {
  if (typeof value === 'string') return { type: 'text', text: value };
  return { type: 'text', text: value === undefined ? 'OK' : JSON.stringify(value, null, 2) };
}

const buildPicture = (value: unknown): Content => ({ type: 'image', data: value as string, mimeType: 'image/png' });

const getMessage = (error: unknown): string => (error instanceof Error ? error.message : String(error));
