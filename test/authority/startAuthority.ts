/*
 * Runs a small OpenID Connect provider on a local HTTP server and keeps its state in memory:
 * sessions by cookie, grants by code or refresh token. A sign-in becomes a session and a grant,
 * and returns to the client with a code that the token endpoint exchanges, or directly with
 * tokens. Keys are generated at each start, so tokens of an earlier run do not verify. The
 * returned object lets a caller steer or end logins and stop the server.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { exportJWK, generateKeyPair, type JWTPayload, jwtVerify, SignJWT } from 'jose';
import { drawLoginPage } from './drawLoginPage';

export interface AuthorityUser {
  password: string;
  name: string;
  email?: string;
}

export interface AuthorityOptions {
  /** A free one when it is missing. */
  port?: number;
  /** By the name with which they sign in, which is also their subject. */
  users?: Record<string, AuthorityUser>;
  /** From "3.1.3" on it gives refresh tokens; an older one hands tokens over in the address. */
  version?: string;
  /** Seconds for which tokens are good. */
  tokenLifetime?: number;
  /** Is signed in without a question, as on a computer of a company. */
  automaticUser?: string;
}

interface RunningAuthority {
  url: string;
  /** Method and path of every request, the oldest first. */
  requests: string[];
  /** The login page fills itself in and is sent off, as this user would do it. Null leaves it to a person. */
  setPersonAtLogin(userName: string | null): void;
  /** Nobody is signed in any more, and no refresh token is good. */
  endLogins(): void;
  close(): Promise<void>;
}

/** What a client was promised for a code or a refresh token. Each is good for one use. */
interface Grant {
  userName: string;
  clientId: string;
  scope: string;
  nonce?: string;
  /**
   * The hash of the client's code verifier; absent when the client sent none.
   */
  challenge?: string;
}

export const defaultUsers: Record<string, AuthorityUser> = {
  ada: { password: 'ada', name: 'Ada Lovelace', email: 'ada@example.com' },
  grace: { password: 'grace', name: 'Grace Hopper', email: 'grace@example.com' },
};

/** Starts an OpenID Connect identity provider on this machine, which really signs users in: for tests, and for trying things out. */
export async function startAuthority(options: AuthorityOptions = {}): Promise<RunningAuthority> {
  // The version is only reported under /application-info; which flow a client gets depends on its
  // response_type.
  const { port = 0, users = defaultUsers, version = '3.2.0', tokenLifetime = 3600, automaticUser } = options;
  const { publicKey, privateKey } = await generateKeyPair('RS256');
  const sessions = new Map<string, string>();
  const codes = new Map<string, Grant>();
  const refreshTokens = new Map<string, Grant>();
  const requests: string[] = [];
  let personAtLogin: string | null = null;
  // Known only after listening, since port 0 lets the system choose. The functions below read it
  // when they are called.
  let url = '';

  // The random jti makes two tokens differ even with equal claims in the same second.
  const sign = (claims: JWTPayload, subject: string, audience: string) =>
    new SignJWT({ ...claims, jti: crypto.randomUUID() })
      .setProtectedHeader({ alg: 'RS256', kid: 'authority' })
      .setIssuer(url)
      .setSubject(subject)
      .setAudience(audience)
      .setIssuedAt()
      .setExpirationTime(`${tokenLifetime} s`)
      .sign(privateKey);
  // A client that asks for tokens of its own need not be a user, so the name falls back to the id.
  const describe = (userName: string) => ({ name: users[userName]?.name ?? userName, email: users[userName]?.email });

  async function createTokens({ userName, clientId, scope, nonce }: Grant) {
    // The access token is addressed to this authority, the id token to the client, whose nonce it
    // returns.
    return {
      access_token: await sign({ scope, ...describe(userName) }, userName, url),
      id_token: await sign({ nonce, ...describe(userName) }, userName, clientId),
      token_type: 'Bearer',
      expires_in: tokenLifetime,
      scope,
    };
  }

  async function authorize(request: IncomingMessage, response: ServerResponse, asked: URLSearchParams): Promise<void> {
    const form = new URLSearchParams(request.method === 'POST' ? await text(request) : '');
    const entered = form.get('user');
    const isRight = entered !== null && users[entered] !== undefined && users[entered].password === form.get('password');
    // A correct entry wins over the session, and the session over automaticUser.
    const userName = isRight ? entered : (sessions.get(readSession(request)) ?? automaticUser);
    const isSilent = asked.get('prompt') === 'none';
    // Session and automaticUser count only for prompt=none. Every other request gets the page
    // until a correct entry is posted.
    if (!isSilent && !isRight) return drawLoginPage(response, { users, personAtLogin, hasFailed: entered !== null });

    const answer = new URLSearchParams({ state: asked.get('state') ?? '' });
    const isCode = asked.get('response_type') === 'code';
    // A silent request without a known user cannot be shown a page, so the error travels back in
    // the redirect.
    if (!userName) answer.set('error', 'login_required');
    else {
      const session = crypto.randomUUID();
      sessions.set(session, userName);
      response.setHeader('set-cookie', `session=${session}; HttpOnly; SameSite=Lax; Path=/`);
      const grant = {
        userName,
        clientId: asked.get('client_id') ?? '',
        scope: asked.get('scope') ?? '',
        nonce: asked.get('nonce') ?? undefined,
        challenge: asked.get('code_challenge') ?? undefined,
      };
      const code = crypto.randomUUID();
      if (isCode) codes.set(code, grant);
      // The code flow answers with the code alone; otherwise the tokens themselves become
      // parameters.
      for (const [name, value] of Object.entries(isCode ? { code } : await createTokens(grant))) answer.set(name, String(value));
    }
    // A query reaches the client's server, whereas a browser keeps what follows # to itself.
    response.writeHead(302, { location: `${asked.get('redirect_uri')}${isCode ? '?' : '#'}${answer}` }).end();
  }

  async function giveTokens(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const form = new URLSearchParams(await text(request));
    const type = form.get('grant_type');
    if (type === 'client_credentials') {
      const [clientId = ''] = Buffer.from(request.headers.authorization?.slice('Basic '.length) ?? '', 'base64')
        .toString()
        .split(':');
      const client = form.get('client_id') ?? decodeURIComponent(clientId);
      // The client is its own subject. No user has signed in, so the answer has neither an id
      // token nor a refresh token.
      const { id_token: _, ...tokens } = await createTokens({ userName: client, clientId: client, scope: form.get('scope') ?? '' });
      return sendJson(response, tokens);
    }
    // Any type other than refresh_token is looked up as a code.
    const [store, key] = type === 'refresh_token' ? [refreshTokens, form.get('refresh_token')] : [codes, form.get('code')];
    const grant = store.get(key ?? '');
    // Removed before the checks, so a wrong verifier uses up the code too.
    store.delete(key ?? '');
    // Only codes need the verifier: a refresh token carries the same grant with its challenge, but
    // is redeemed without one.
    if (!grant || (store === codes && grant.challenge && (await hash(form.get('code_verifier') ?? '')) !== grant.challenge))
      return sendJson(response, { error: 'invalid_grant' }, 400);
    const refreshToken = crypto.randomUUID();
    // The same grant moves on to a new token, as the one just used is gone.
    refreshTokens.set(refreshToken, grant);
    sendJson(response, { ...(await createTokens(grant)), refresh_token: refreshToken });
  }

  const routes: Record<string, (request: IncomingMessage, response: ServerResponse, asked: URLSearchParams) => Promise<void> | void> = {
    '/.well-known/openid-configuration': (_, response) =>
      sendJson(response, {
        issuer: url,
        authorization_endpoint: `${url}/connect/authorize`,
        token_endpoint: `${url}/connect/token`,
        userinfo_endpoint: `${url}/connect/userinfo`,
        end_session_endpoint: `${url}/connect/endsession`,
        revocation_endpoint: `${url}/connect/revocation`,
        jwks_uri: `${url}/jwks`,
        response_types_supported: ['code', 'id_token token'],
        subject_types_supported: ['public'],
        id_token_signing_alg_values_supported: ['RS256'],
      }),
    '/application-info': (_, response) => sendJson(response, { name: 'Development authority', version }),
    '/jwks': async (_, response) =>
      sendJson(response, { keys: [{ ...(await exportJWK(publicKey)), kid: 'authority', alg: 'RS256', use: 'sig' }] }),
    '/connect/authorize': authorize,
    '/connect/token': giveTokens,
    '/connect/userinfo': async (request, response) => {
      const token = request.headers.authorization?.replace(/^Bearer /i, '') ?? '';
      // A bad signature or an expired token leaves sub empty and leads to a 401.
      const { sub = '' } = await jwtVerify(token, publicKey).then(
        ({ payload }) => payload,
        () => ({}) as JWTPayload,
      );
      if (sub) sendJson(response, { sub, ...describe(sub) });
      else sendJson(response, { error: 'invalid_token' }, 401);
    },
    '/connect/revocation': (_, response) => sendJson(response, { error: 'unsupported_token_type' }, 400), // tokens that are signed end by themselves
    '/connect/endsession': (request, response, asked) => {
      // Ends the session of this browser only; the redirect also expires its cookie.
      sessions.delete(readSession(request));
      const address = `${asked.get('post_logout_redirect_uri') ?? url}?state=${asked.get('state') ?? ''}`;
      response.writeHead(302, { location: address, 'set-cookie': 'session=; Max-Age=0; Path=/' }).end();
    },
  };

  const server = createServer(async (request, response) => {
    const { pathname, searchParams } = new URL(request.url ?? '/', url);
    // Noted before routing, so unknown paths are listed too; the query is left out.
    requests.push(`${request.method} ${pathname}`);
    const route = routes[pathname];
    if (route) await route(request, response, searchParams);
    else response.writeHead(pathname === '/' ? 200 : 404).end('Development authority');
  });
  // A port that is already taken rejects here instead of leaving the promise open.
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, '127.0.0.1', resolve));
  url = `http://localhost:${(server.address() as AddressInfo).port}`;
  return {
    url,
    requests,
    setPersonAtLogin(userName) {
      personAtLogin = userName;
    },
    endLogins() {
      // Codes not yet exchanged are kept, and signed tokens last until they expire.
      sessions.clear();
      refreshTokens.clear();
    },
    async close() {
      // server.close calls back only when the connections have ended, so open ones are cut first.
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };
}

function sendJson(response: ServerResponse, value: object, status = 200): void {
  response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(value));
}

/**
 * Without a cookie this gives an empty string, which is no key of sessions, as those are UUIDs.
 */
const readSession = ({ headers }: IncomingMessage): string => /session=([^;]+)/.exec(headers.cookie ?? '')?.[1] ?? '';

/**
 * Computes the S256 challenge of PKCE, SHA-256 in base64url without padding, to compare with the
 * stored one.
 */
async function hash(verifier: string): Promise<string> {
  return Buffer.from(await crypto.subtle.digest('SHA-256', Buffer.from(verifier))).toString('base64url');
}
