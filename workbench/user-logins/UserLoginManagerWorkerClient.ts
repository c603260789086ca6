import RefreshWorker from '../../workers/userLoginRefresh?sharedworker';
import { AbstractWorkerClient } from '../background-workers/AbstractWorkerClient';
import type { UserLogin } from './UserLogin';

/** The timers that renew logins. They run in one worker for all windows, which tells every window when a login is due. */
export class UserLoginManagerWorkerClient extends AbstractWorkerClient {
  constructor() {
    super(new RefreshWorker({ name: 'UserLoginManagerWorker' }), 'iam/UserLoginManagerWorkerClient');
    window.addEventListener('pagehide', () => this.disconnect(), { once: true });
  }

  /** Without a delay the login is due when most of its time has passed. */
  startAutoRefreshIfNotExist(userLogin: UserLogin, delay?: number): void {
    this.invokeWithoutReturn('startAutoRefreshIfNotExist', toTimed(userLogin), delay);
  }

  stopAutoRefresh(userLogin: UserLogin): void {
    this.invokeWithoutReturn('stopAutoRefresh', toTimed(userLogin));
  }

  triggerForceRefresh(userLogin: UserLogin): void {
    this.invokeWithoutReturn('triggerForceRefresh', toTimed(userLogin));
  }

  disconnect(): void {
    this.invokeWithoutReturn('disconnect');
    (this.port as MessagePort).close();
  }
}

/** All that the worker needs: windows look up their own record. */
const toTimed = ({ id, expiresAt }: UserLogin) => ({ id, expiresAt });
