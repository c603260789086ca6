/*
 * Measures what the engine client adds to a bare request, and how fast it hands notifications to
 * fifty listeners. A local server stands in for the engine: it gives the same answer to every
 * plain request and sends the notifications over a socket on the same port.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Server } from 'socket.io';
import { EngineClient } from '../engine-client/EngineClient';

const print = console.log;
console.log = () => {}; // the client's log is written all the same, as far as its own work goes

const http = createServer((_, response) => response.end('{"name":"Engine","version":"20.0.0"}'));
const server = new Server(http);
const notifications = server.of('/api');
// Port 0 lets the system choose a free one, which is known only once the server listens.
await new Promise<void>((resolve) => http.listen(0, '127.0.0.1', resolve));
const url = `http://127.0.0.1:${(http.address() as AddressInfo).port}`;
const client = new EngineClient(url);

const bare = async () => (await fetch(`${url}/dornel_engine/api/v1/info`)).json();
const ours = () => client.applicationInfo.getApplicationInfo();
const times: { bare: number[]; ours: number[] } = { bare: [], ours: [] };
for (let i = 0; i < 3000; i++) {
  // in turns, so that both meet the same load of the machine
  times.bare.push(await measure(bare));
  times.ours.push(await measure(ours));
}
const [bareTime, ourTime] = [getMedian(times.bare), getMedian(times.ours)];
print(`a request takes ${(ourTime - bareTime).toFixed(3)} ms more than a bare fetch of ${bareTime.toFixed(3)} ms (at most 0.2 more)`);

let delivered = 0;
for (let i = 0; i < 50; i++) await client.notification.onActivityReached(() => delivered++);
// An event reaches only sockets that are connected when it is sent. Sent too early, it would be
// lost, and the count below would never be complete.
while (!client.applicationInfo.connected) await new Promise((resolve) => setTimeout(resolve, 10));
const count = 5000;
const time = await measure(async () => {
  for (let i = 0; i < count; i++) notifications.emit('activity_reached', { flowNodeInstanceId: String(i) });
  // Complete when all 250,000 calls have come, 5000 for each of the 50 listeners.
  while (delivered < count * 50) await new Promise((resolve) => setTimeout(resolve, 1));
});
// 200 a second are 0.2 in a millisecond: 5000 in 500 ms would be 10,000 a second, 50 times as
// many.
print(
  `50 listeners take ${Math.round((count / time) * 1000)} notifications a second, ${Math.round(count / time / 0.2)} times the 200 that they have to`,
);

// nothing else may keep the process alive
client.dispose();
await server.close();

async function measure(run: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await run();
  return performance.now() - start;
}

function getMedian(values: number[]): number {
  return values.sort((a, b) => a - b)[values.length >> 1]!;
}
