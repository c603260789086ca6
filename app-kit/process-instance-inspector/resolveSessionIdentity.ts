import type { Identity } from '../../engine-client/identity/Identity';

/** How the web application that mounts the inspector knows who is signed in. */
export interface SignIn {
  /** Answers a signed-in user with renewed cookies. */
  sessionUrl: string;
  /** The request that is being answered. */
  getRequest(): Promise<SignedInRequest>;
  /** Null when nobody is signed in. The cookies have the form of the header. */
  readToken(cookies: string, headers: Headers): Promise<SessionToken | null>;
}

interface SignedInRequest {
  headers: Headers;
  /** In the form of the header, those included that were set since. */
  getCookies(): string;
  /** Takes the value of a `Set-Cookie` header. Throws when it is too late for cookies. */
  setCookie(cookie: string): void;
}

interface SessionToken {
  accessToken?: string;
  /** The id of the user. */
  sub?: string;
  /** In seconds since 1970. */
  expiresAt?: number;
  /** Why the token could not be renewed. */
  error?: string;
}

/** On the global object: a server may have several bundles, each with a copy of this module. */
const shared = globalThis as { __quarrowSignIn__?: SignIn };

/** The web application calls this once, where the engine actions run. */
export function provideSignIn(provided: SignIn): void {
  shared.__quarrowSignIn__ = provided;
}

/** Who sent the request that is being answered. */
export async function resolveSessionIdentity(): Promise<Identity> {
  const signIn = shared.__quarrowSignIn__;
  if (!signIn) throw new Error('The engine actions do not know who is signed in. Call `provideSignIn` first.');
  const request = await signIn.getRequest();
  const token = await signIn.readToken(request.getCookies(), request.headers);
  const hasExpired = token?.expiresAt !== undefined && Date.now() >= token.expiresAt * 1000;
  const { accessToken, sub } = (hasExpired ? await renewToken(signIn, request, token) : token) ?? {};
  if (!accessToken || !sub) throw new Error('AccessToken or Sub could not be determined!');
  return { token: accessToken, userId: sub };
}

async function renewToken({ sessionUrl, readToken }: SignIn, request: SignedInRequest, token: SessionToken): Promise<SessionToken | null> {
  const headers = { 'Content-Type': 'application/json', cookie: request.getCookies() };
  const cookies = (await fetch(sessionUrl, { headers })).headers.getSetCookie();
  if (cookies.length === 0) return token;
  const renewed = await readToken(storeCookies(request, cookies), request.headers);
  if (renewed?.error) throw new Error(renewed.error);
  return renewed;
}

/** Gives the cookies that hold the renewed token. */
function storeCookies(request: SignedInRequest, cookies: string[]): string {
  try {
    for (const cookie of cookies) request.setCookie(cookie);
    return request.getCookies();
  } catch {
    return cookies.map((cookie) => cookie.split(';')[0]).join('; ');
  }
}
