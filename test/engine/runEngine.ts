import { parseArgs } from 'node:util';
import { rootAccessIdentity } from '../../engine-client/identity/Identity';
import { defaultUsers, startAuthority } from '../authority/startAuthority';
import { startEngine } from './startEngine';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '56100' },
    'state-file': { type: 'string' },
    authority: { type: 'string' },
    'authority-port': { type: 'string', default: '56120' },
  },
});

const authority = values.authority ? null : await startAuthority({ port: Number(values['authority-port']) });
const authorityUrl = authority?.url ?? values.authority;
const engine = await startEngine({ port: Number(values.port), stateFile: values['state-file'], authorityUrl });
console.log(`The engine runs at ${engine.url}. Clients without a login reach it as '${rootAccessIdentity.userId}'. Ctrl+C ends it.`);
console.log(`Users sign in at ${authorityUrl}${authority ? `, as ${Object.keys(defaultUsers).join(' or ')}` : ''}.`);

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, async () => {
    await Promise.all([engine.close(), authority?.close()]);
    process.exit();
  });
}
