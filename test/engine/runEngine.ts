/*
 * Starts a test engine from the command line, together with a low-code editor and, unless an
 * address is given, an authority of its own. The authority comes first because the engine needs
 * its URL.
 */
import { parseArgs } from 'node:util';
import { rootAccessIdentity } from '../../engine-client/identity/Identity';
import { defaultUsers, startAuthority } from '../authority/startAuthority';
import { startLowCodeEditor } from '../lowcode/startLowCodeEditor';
import { startEngine } from './startEngine';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '56100' },
    'state-file': { type: 'string' },
    authority: { type: 'string' },
    'root-token': { type: 'string' },
    'authority-port': { type: 'string', default: '56120' },
    'low-code-port': { type: 'string', default: '56130' },
  },
});

/**
 * Stays null when --authority names one that runs elsewhere; this program then neither starts nor
 * closes it.
 */
const authority = values.authority ? null : await startAuthority({ port: Number(values['authority-port']) });
const authorityUrl = authority?.url ?? values.authority;
const lowCodeEditor = await startLowCodeEditor(Number(values['low-code-port'])); // workbenches look for it once the engine answers
const engine = await startEngine({
  port: Number(values.port),
  stateFile: values['state-file'],
  authorityUrl,
  rootAccessToken: values['root-token'],
});
console.log(`The engine runs at ${engine.url}. Clients without a login reach it as '${rootAccessIdentity.userId}'. Ctrl+C ends it.`);
console.log(`Users sign in at ${authorityUrl}${authority ? `, as ${Object.keys(defaultUsers).join(' or ')}` : ''}.`);
console.log(`A low-code editor, which only lists what it is asked for, runs at ${lowCodeEditor.url}.`);

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  // Because of once, a second Ctrl+C during a slow shutdown meets Node's default handling and ends
  // the process immediately.
  process.once(signal, async () => {
    // All servers close side by side, and the exit waits for the slowest.
    await Promise.all([engine.close(), authority?.close(), lowCodeEditor.close()]);
    process.exit();
  });
}
