import { SubscribingClient } from '../notifications/SubscribingClient';
import type { ApplicationInfo } from '../records/ApplicationInfo';

/** What the engine is, and whether it is online. */
export class ApplicationInfoHttpClient extends SubscribingClient {
  async getApplicationInfo(): Promise<ApplicationInfo> {
    return this.send('GET', 'getApplicationInfo');
  }

  /** The address of the identity provider that the engine trusts. */
  async getAuthorityAddress(): Promise<string> {
    return this.send('GET', 'getAuthorityAddress');
  }
}
