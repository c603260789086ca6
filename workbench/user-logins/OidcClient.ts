/*
 * Runs a single sign-in, renewal or sign-out at an OpenID Connect authority on top of
 * oidc-client-ts. A stored user has to be put in with setUser before a renewal or a sign-out that
 * needs its tokens, since the memory store starts empty. For the response type code the library
 * does the work. For others _signin builds the request itself, reads the tokens from the fragment
 * of the answer's address, and has verifyIdToken check the id token before a User is made.
 */
import { createLocalJWKSet, type JWTPayload, jwtVerify } from 'jose';
import {
  type CreateSigninRequestArgs,
  ErrorResponse,
  type INavigator,
  InMemoryWebStorage,
  type IWindow,
  Log,
  User,
  UserManager,
  type UserManagerSettings,
  WebStorageStateStore,
} from 'oidc-client-ts';
import type { StoredUser } from './UserLogin';

/** How the pages of an authority are shown. What is missing is done by the browser. */
export interface OidcNavigators {
  popupNavigator?: INavigator;
  iframeNavigator?: INavigator;
}

/** The sign-in client for one operation. Tokens and states live in its memory and go with it. */
export class OidcClient extends UserManager {
  constructor(settings: UserManagerSettings, { popupNavigator, iframeNavigator }: OidcNavigators) {
    // One memory store serves both users and states, so neither is written to the browser's
    // storage.
    const store = new WebStorageStateStore({ store: new InMemoryWebStorage() });
    super({ ...settings, userStore: store, stateStore: store }, undefined, popupNavigator, iframeNavigator);
  }

  /** Only names and messages: what else the client would log may be a token. */
  static logTo(write: (text: string) => void): void {
    const log = (...[place, message]: unknown[]) => write(`${place} ${typeof message === 'string' ? message : ''}`);
    Log.setLogger({ debug: log, info: log, warn: log, error: log });
    Log.setLevel(Log.DEBUG);
  }

  setUser(user: StoredUser): Promise<void> {
    return this.storeUser(new User(user as ConstructorParameters<typeof User>[0]));
  }

  /** Authorities without refresh tokens hand the tokens over in the address of the answer, which the library no longer knows. */
  protected override async _signin(request: CreateSigninRequestArgs, handle: IWindow, expectedSubject?: string): Promise<User> {
    const { authority, client_id, extraQueryParams, response_type } = this.settings;
    if (response_type === 'code') return super._signin(request, handle, expectedSubject);
    try {
      const [state, nonce] = [crypto.randomUUID(), crypto.randomUUID()];
      const url = new URL(await this.metadataService.getAuthorizationEndpoint());
      const { redirect_uri, prompt, id_token_hint, scope = this.settings.scope } = request;
      const parameters = { client_id, response_type, redirect_uri, scope, state, nonce, prompt, id_token_hint, ...extraQueryParams };
      // An undefined value is left out, since String would send it as the word undefined.
      for (const [name, value] of Object.entries(parameters)) if (value !== undefined) url.searchParams.set(name, String(value));

      const response = await handle.navigate({ url: url.href, state, nonce, response_mode: 'fragment' });
      const answer = Object.fromEntries(new URLSearchParams(new URL(response.url).hash.slice(1)));
      if (answer.state !== state) throw new Error(`${authority} has answered another request.`);
      if (answer.error) throw new ErrorResponse({ error: answer.error, error_description: answer.error_description });
      const profile = await this.verifyIdToken(answer.id_token, nonce);
      // UserLoginManager takes login_required during a refresh as the end of the login, so an
      // answer for another subject signs the user out.
      if (expectedSubject && profile.sub !== expectedSubject) throw new ErrorResponse({ error: 'login_required' });
      const { id_token, access_token = '', token_type = 'Bearer', expires_in } = answer;
      // With expires_in 3600 at second 1,700,000,000 this gives 1,700,003,600. Without expires_in
      // the end of the id token is used.
      const expires_at = expires_in ? Math.floor(Date.now() / 1000) + Number(expires_in) : profile.exp;
      return new User({ id_token, access_token, token_type, scope, profile: profile as User['profile'], expires_at });
    } catch (error) {
      handle.close();
      throw error;
    }
  }

  /**
   * A missing id token becomes an empty text, which jwtVerify rejects; without signing keys no key
   * fits, and it rejects too. The nonce ties the token to the request that _signin has just sent.
   */
  private async verifyIdToken(idToken = '', nonce: string): Promise<JWTPayload> {
    const keys = (await this.metadataService.getSigningKeys()) ?? [];
    const [issuer, audience] = [await this.metadataService.getIssuer(), this.settings.client_id];
    const { payload } = await jwtVerify(idToken, createLocalJWKSet({ keys: keys as JsonWebKey[] as never }), { issuer, audience });
    if (payload.nonce !== nonce) throw new Error('The id token was made for another sign-in.');
    return payload;
  }
}
