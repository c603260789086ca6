import { createServer } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';
import { type Disturbance, Disturbances } from './api/Disturbances';
import { type LoggedRequest, serveApi } from './api/serveApi';
import { Engine, type EngineSettings } from './Engine';
import { type EngineUser, Identities } from './Identities';
import { serveNotifications } from './serveNotifications';

export interface EngineOptions {
  /** A free one when it is missing. */
  port?: number;
  /** Keeps everything in this file, from which the next engine goes on. Without it the engine forgets all when it is closed. */
  stateFile?: string;
  /** Users by their tokens, besides the root access and those of the authority. */
  users?: Record<string, EngineUser>;
  /** Whose signed tokens the engine accepts. Without one it accepts any that has not expired. */
  authorityUrl?: string;
  /** Takes the place of the built-in one. */
  rootAccessToken?: string;
  /** Clients offer only what this version could do. */
  version?: string;
  name?: string;
  environment?: EngineSettings['environment'];
}

export interface RunningEngine {
  url: string;
  /** Every request that came, the oldest first. */
  requests: LoggedRequest[];
  /** Delays, refuses or drops answers until the function that it gives is called. */
  disturb(disturbance: Disturbance): () => void;
  /** Breaks every connection and, until the function that it gives is called, each new one. */
  refuseConnections(): () => void;
  close(): Promise<void>;
}

/** Starts a workflow engine on this machine: for tests, and for trying things out. */
export async function startEngine(options: EngineOptions = {}): Promise<RunningEngine> {
  const { port = 0, stateFile, users = {}, authorityUrl, version = '20.0.0', name = 'Development engine', environment = {} } = options;
  const requests: LoggedRequest[] = [];
  const disturbances = new Disturbances();
  const sockets = new Set<Socket>();
  let isRefusing = false;

  const server = createServer();
  server.on('connection', (socket) => {
    if (isRefusing) return socket.destroy();
    sockets.add(socket);
    socket.on('close', () => sockets.delete(socket));
  });
  const identities = new Identities(users, authorityUrl, options.rootAccessToken);
  const { announce, io } = serveNotifications(identities);
  const settings = { id: 'development-engine', name, version, authorityUrl: authorityUrl ?? '', environment };
  const engine = new Engine(settings, identities, announce, stateFile);
  server.on('request', serveApi(engine, requests, disturbances));
  io.attach(server); // after the line above: it leaves the requests of others to those who listened before
  await engine.diagrams.loadAll();
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, '127.0.0.1', resolve));
  engine.resume(); // not before the port is ours: the engine that has it may use the same file

  const dropConnections = () => {
    for (const socket of sockets) socket.destroy();
  };
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    requests,
    disturb: (disturbance) => disturbances.add(disturbance),
    refuseConnections() {
      isRefusing = true;
      dropConnections();
      return () => {
        isRefusing = false;
      };
    },
    async close() {
      engine.stop();
      const closed = io.close(); // closes the server too, once its connections are gone
      dropConnections();
      await closed;
    },
  };
}
