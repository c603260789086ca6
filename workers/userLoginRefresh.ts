/*
 * Serves the methods of the refresh timers and broadcasts their events to all windows.
 */
import { RefreshTimers } from './RefreshTimers';
import { serveWindows } from './serveWindows';

/**
 * The callback needs broadcast, which is set only after serveWindows returns.
 */
const broadcast = serveWindows('UserLoginManagerWorker', new RefreshTimers((event, userLogin) => broadcast(event, { userLogin })).methods);
