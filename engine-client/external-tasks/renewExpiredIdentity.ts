import type { IdentityAccessor } from '../identity/IdentityAccessor';
import type { Logger } from '../logging/Logger';

/** An engine may refuse a token before the client thinks that it has ended. Tells whether there is a new one to go on with. */
export async function renewExpiredIdentity(error: unknown, identity: IdentityAccessor, logger: Logger, next: string): Promise<boolean> {
  const { message } = Object(error) as Partial<Error>;
  if (!/expired/i.test(message ?? '') || !identity.canIdentityBeRefreshed()) return false;
  logger.info('Identity has expired. Refreshing identity to get a new auth token...');
  await identity.forceImmediateIdentityRefresh();
  logger.info(`Identity refresh completed. ${next}`);
  return true;
}
