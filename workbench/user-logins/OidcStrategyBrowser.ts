import debug from 'debug';
import type { UserManagerSettings } from 'oidc-client-ts';
import type { Cookie } from '../../contract/shell';
import type { OidcClient, OidcNavigators } from './OidcClient';
import type { OidcStrategy, SignedInUser, StoredUser, UserLogin, UserLoginProvider } from './UserLogin';

/** What the authority's pages know of the user, while one operation shows them. */
export interface AuthoritySession {
  authority: string;
  /** Given and taken back. Without them the pages know whoever is signed in at the authority in a tab. */
  cookies?: Cookie[];
}

/** Signs users in with OpenID Connect. A page alone shows the authority in popups and hidden frames; the desktop window has its own. */
export class OidcStrategyBrowser implements OidcStrategy {
  protected readonly popupSigninUrl = `${globalThis.location?.origin}/popup-oidc-signin.html`;
  protected readonly popupSignoutUrl = `${globalThis.location?.origin}/popup-oidc-signout.html`;
  protected readonly silentUrl = `${globalThis.location?.origin}/popup-oidc-silent.html`;
  private readonly log = debug('iam/OidcStrategy');

  /** Without cookies the authority lets the user choose who signs in. */
  async signin(provider: UserLoginProvider): Promise<SignedInUser> {
    const session = createSession(provider, []);
    const client = await this.createClient(this.getSettings(provider), session);
    return toSignedInUser(await client.signinPopup({ state: crypto.randomUUID() }), session);
  }

  async signinSilentInitial(provider: UserLoginProvider): Promise<SignedInUser | null> {
    try {
      return await this.renew(this.getSettingsForSilentLogin(provider), createSession(provider));
    } catch (error) {
      this.log('silent login failed (this is expected if no session exists): %s', (error as Error).message);
      return null;
    }
  }

  refresh(provider: UserLoginProvider, { originalProviderPayload: { user, cookies } }: UserLogin): Promise<SignedInUser> {
    return this.renew(this.getSettings(provider), createSession(provider, cookies), user);
  }

  async signout(provider: UserLoginProvider, { originalProviderPayload: { user, cookies } }: UserLogin): Promise<void> {
    const client = await this.createClient(this.getSettings(provider), createSession(provider, cookies), user);
    // many authorities can't revoke their tokens: the end of the session must not depend on it
    client.revokeTokens(['access_token']).catch((error: Error) => this.log('the token was not revoked: %s', error.message));
    try {
      await client.signoutPopup();
    } catch (cause) {
      const { message } = cause as Error;
      throw new Error(/window was closed/.test(message) ? message : `Error while signout: ${message}`, { cause });
    }
  }

  /** How the pages of the authority are shown. What is missing is done by the browser. */
  protected createNavigators(_session: AuthoritySession): OidcNavigators {
    return {};
  }

  private getSettings({ oidcStrategyConfig }: UserLoginProvider): UserManagerSettings {
    return {
      redirect_uri: this.popupSigninUrl,
      popup_redirect_uri: this.popupSigninUrl,
      post_logout_redirect_uri: this.popupSignoutUrl,
      popup_post_logout_redirect_uri: this.popupSignoutUrl,
      silent_redirect_uri: this.silentUrl,
      monitorSession: false,
      automaticSilentRenew: false,
      includeIdTokenInSilentRenew: true,
      validateSubOnSilentRenew: true, // the session may have become somebody else's
      loadUserInfo: false,
      extraQueryParams: { providerPrompt: 'select_account' },
      ...oidcStrategyConfig,
    };
  }

  private getSettingsForSilentLogin(provider: UserLoginProvider): UserManagerSettings {
    return { ...this.getSettings(provider), prompt: 'none', extraQueryParams: { providerPrompt: 'none' } };
  }

  /** The library is loaded with the first sign-in. */
  private async createClient(settings: UserManagerSettings, session: AuthoritySession, user?: StoredUser): Promise<OidcClient> {
    const { OidcClient } = await import('./OidcClient');
    OidcClient.logTo((text) => this.log(text));
    const client = new OidcClient(settings, this.createNavigators(session));
    if (user) await client.setUser(user);
    return client;
  }

  private async renew(settings: UserManagerSettings, session: AuthoritySession, user?: StoredUser): Promise<SignedInUser> {
    const client = await this.createClient(settings, session, user);
    const renewed = await client.signinSilent();
    if (!renewed) throw new Error(`${session.authority} has answered without a user.`);
    return toSignedInUser(renewed, session);
  }
}

const createSession = ({ oidcStrategyConfig: { authority } }: UserLoginProvider, cookies?: Cookie[]): AuthoritySession => ({
  authority,
  cookies,
});

function toSignedInUser(answer: { toStorageString(): string }, { cookies = [] }: AuthoritySession): SignedInUser {
  const user: StoredUser = JSON.parse(answer.toStorageString());
  return {
    displayName: user.profile.name || user.profile.email || 'Unnamed User',
    expiresAt: user.expires_at,
    accessToken: user.access_token,
    idToken: user.id_token,
    refreshToken: user.refresh_token,
    providerExternalUserId: user.profile.sub,
    originalProviderPayload: { user, cookies },
  };
}
