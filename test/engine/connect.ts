import { onTestFinished } from 'vitest';
import { EngineClient } from '../../engine-client/EngineClient';
import { type EngineOptions, type RunningEngine, startEngine } from './startEngine';

process.env.minLogLevel ??= 'error'; // the client notes every request

/** An engine with a client, both for the length of the test. */
export async function connect(options?: EngineOptions): Promise<{ engine: RunningEngine; client: EngineClient }> {
  const engine = await startEngine(options);
  const client = new EngineClient(engine.url);
  onTestFinished(async () => {
    client.dispose();
    await engine.close();
  });
  return { engine, client };
}
