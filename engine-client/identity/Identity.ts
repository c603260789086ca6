export interface Identity {
  token: string;
  userId: string;
  anonymousSessionId?: string;
}

/** Lets the client get its tokens itself from the engine's authority. */
export interface ClientCredentialsConfig {
  clientId?: string;
  clientSecret?: string;
  scope?: string;
  authorityUrl?: string;
  engineUrl?: string;
  baseMinRefreshTimeInMs?: number;
}

/** Used when no identity is given. An engine whose root access was not configured accepts it. */
export const rootAccessIdentity: Identity = { userId: 'spare_grant', token: 'Wq3mTz8RkLp2Vn0=' };

/** When a token ends, in milliseconds since 1970; 0 when it doesn't or can't be read. The token is not verified. */
export function readExpirationTime(token: string): number {
  try {
    const payload = token.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/');
    const { exp } = JSON.parse(atob(payload)) as { exp?: unknown };
    return typeof exp === 'number' ? exp * 1000 : 0;
  } catch {
    return 0;
  }
}
