import { Server } from 'socket.io';
import { EngineSocketIoSettings } from '../../engine-client/notifications/EngineSocketIoSettings';
import type { Identities } from './Identities';
import type { Announcer } from './walk/announcements';

/** Lets clients listen to the engine over Socket.IO. They say who they are in the headers of their first request. */
export function serveNotifications(identities: Identities): { announce: Announcer; io: Server } {
  const io = new Server({ path: '/socket.io', serveClient: false });
  const namespace = io.of(`/${EngineSocketIoSettings.namespace}`);
  namespace.use((socket, next) => {
    identities.getCaller(socket.handshake.headers.authorization ?? '').then(
      () => next(),
      (error: Error) => next(error),
    );
  });
  return { io, announce: (announcement, message) => namespace.emit(EngineSocketIoSettings.paths[announcement], message) };
}
