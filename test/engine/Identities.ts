import { createRemoteJWKSet, decodeJwt, type JWTPayload, jwtVerify } from 'jose';
import { UnauthorizedError } from '../../engine-client/errors/errors';
import { rootAccessIdentity } from '../../engine-client/identity/Identity';

export interface EngineUser {
  userId: string;
  userName?: string;
  userEmail?: string;
}

export interface Caller extends EngineUser {
  /** Came with the engine's own token and may do everything. */
  isRoot: boolean;
}

/**
 * Says who a token belongs to: to the root access, to one of the users that the engine was started with, or to a user of the authority, who
 * signed it. An engine without an authority believes any token of that form until it expires, so that tests can make their own.
 */
export class Identities {
  private readonly known = new Map<string, EngineUser>();
  private keys: ReturnType<typeof createRemoteJWKSet> | undefined;

  constructor(
    private readonly users: Record<string, EngineUser>,
    private readonly authorityUrl: string | undefined,
    private readonly rootAccessToken = rootAccessIdentity.token,
  ) {}

  async getCaller(token: string): Promise<Caller> {
    const isRoot = token === this.rootAccessToken;
    const user = isRoot ? { userId: rootAccessIdentity.userId } : (this.users[token] ?? (await this.readToken(token)));
    this.known.set(user.userId, user);
    return { ...user, isRoot };
  }

  /** What is known of a user who has called before. */
  getUser(userId: string): EngineUser {
    return this.known.get(userId) ?? { userId };
  }

  private async readToken(token: string): Promise<EngineUser> {
    try {
      const { sub, exp, name, email } = this.authorityUrl ? await this.verify(token, this.authorityUrl) : decodeJwt(token);
      if (exp && exp * 1000 < Date.now()) throw new Error('it has expired');
      if (!sub) throw new Error('it names no user');
      return { userId: sub, userName: name as string, userEmail: email as string };
    } catch (error) {
      throw Object.assign(new UnauthorizedError(`The auth token was refused: ${(error as Error).message}.`), { cause: error });
    }
  }

  private async verify(token: string, authorityUrl: string): Promise<JWTPayload> {
    if (!this.keys) {
      const response = await fetch(`${authorityUrl.replace(/\/+$/, '')}/.well-known/openid-configuration`);
      const { jwks_uri } = (await response.json()) as { jwks_uri: string };
      this.keys = createRemoteJWKSet(new URL(jwks_uri));
    }
    return (await jwtVerify(token, this.keys)).payload;
  }
}
