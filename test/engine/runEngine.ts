import { parseArgs } from 'node:util';
import { rootAccessIdentity } from '../../engine-client/identity/Identity';
import { startEngine } from './startEngine';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '56100' },
    'state-file': { type: 'string' },
    authority: { type: 'string' },
  },
});

const engine = await startEngine({ port: Number(values.port), stateFile: values['state-file'], authorityUrl: values.authority });
console.log(`The engine runs at ${engine.url}. Clients without a login reach it as '${rootAccessIdentity.userId}'. Ctrl+C ends it.`);

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, async () => {
    await engine.close();
    process.exit();
  });
}
