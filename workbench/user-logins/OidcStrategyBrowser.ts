import debug from 'debug';
import type { UserManagerSettings } from 'oidc-client-ts';
import { assertNotNull } from '../../base/assertNotNull';
import type { Cookie } from '../../contract/shell';
import type { OidcClient, OidcNavigators } from './OidcClient';
import type { OidcStrategy, SignedInUser, StoredUser, UserLogin, UserLoginProvider } from './UserLogin';

/**
 * Signs users in with OpenID Connect. A page alone shows the authority in popups and hidden frames and has no access to its cookies; the
 * desktop window fills in both.
 */
export class OidcStrategyBrowser implements OidcStrategy {
  protected readonly popupSigninUrl = `${globalThis.location?.origin}/popup-oidc-signin.html`;
  protected readonly popupSignoutUrl = `${globalThis.location?.origin}/popup-oidc-signout.html`;
  protected readonly silentUrl = `${globalThis.location?.origin}/popup-oidc-silent.html`;
  protected readonly navigators: OidcNavigators = {};
  /** The last operation of each authority: its cookies are common to all. */
  private readonly operationsQueue = new Map<string, Promise<unknown>>();
  private readonly log = debug('iam/OidcStrategy');

  signin(provider: UserLoginProvider): Promise<SignedInUser> {
    return this.enqueueOperation(provider, async (authority) => {
      const client = await this.createClient(this.getSettings(provider));
      // without a session the authority lets the user choose who signs in
      const savedCookies = provider.authoritySupportsClientWithRefreshToken ? null : await this.getAllCookies();
      if (savedCookies) await this.removeCookies();
      else await this.removeCookiesForAuthorityUrl(authority);
      try {
        const user = await client.signinPopup({ state: crypto.randomUUID() });
        return this.convertToUserLoginOptions(JSON.parse(user.toStorageString()), await this.getCookiesForAuthorityUrl(authority));
      } finally {
        if (savedCookies) await this.restoreCookies(savedCookies);
      }
    });
  }

  signinSilentInitial(provider: UserLoginProvider): Promise<SignedInUser | null> {
    return this.enqueueOperation(provider, async (authority) => {
      try {
        const client = await this.createClient(this.getSettingsForSilentLogin(provider));
        if (provider.authoritySupportsClientWithRefreshToken) await this.removeCookiesForAuthorityUrl(authority);
        return await this.renew(client, authority);
      } catch (error) {
        this.log('silent login failed (this is expected if no session exists): %s', (error as Error).message);
        return null;
      }
    });
  }

  refresh(provider: UserLoginProvider, { originalProviderPayload: { user, cookies } }: UserLogin): Promise<SignedInUser> {
    return this.enqueueOperation(provider, async (authority) => {
      const client = await this.createClient(this.getSettings(provider));
      await client.useUser(user);
      await this.restoreCookiesForAuthorityUrl(authority, cookies);
      return this.renew(client, authority);
    });
  }

  signout(provider: UserLoginProvider, { originalProviderPayload: { user, cookies } }: UserLogin): Promise<void> {
    return this.enqueueOperation(provider, async (authority) => {
      const client = await this.createClient(this.getSettings(provider));
      await client.useUser(user);
      await this.restoreCookiesForAuthorityUrl(authority, cookies);
      try {
        await client.signoutPopup();
      } catch (cause) {
        const { message } = cause as Error;
        throw new Error(/window was closed/.test(message) ? message : `Error while signout: ${message}`, { cause });
      }
    });
  }

  // Cookies of the authority's address, and of all.

  protected async getCookiesForAuthorityUrl(_authority: string): Promise<Cookie[]> {
    return [];
  }

  protected async getAllCookies(): Promise<Cookie[]> {
    return [];
  }

  protected async restoreCookies(_cookies: Cookie[]): Promise<void> {}

  protected async restoreCookiesForAuthorityUrl(_authority: string, _cookies: Cookie[]): Promise<void> {}

  protected async removeCookiesForAuthorityUrl(_authority: string): Promise<void> {}

  protected async removeCookies(): Promise<void> {}

  /** Begins when the operations before it have ended, however they did. */
  private enqueueOperation<Result>(
    { oidcStrategyConfig: { authority } }: UserLoginProvider,
    operation: (authority: string) => Promise<Result>,
  ): Promise<Result> {
    assertNotNull(authority, 'settings.authority');
    const result = (this.operationsQueue.get(authority) ?? Promise.resolve()).then(() => operation(authority));
    this.operationsQueue.set(
      authority,
      result.catch(() => {}),
    );
    return result;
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
      revokeTokensOnSignout: true,
      revokeTokenTypes: ['access_token'],
      extraQueryParams: { providerPrompt: 'select_account' },
      ...oidcStrategyConfig,
    };
  }

  private getSettingsForSilentLogin(provider: UserLoginProvider): UserManagerSettings {
    return { ...this.getSettings(provider), prompt: 'none', extraQueryParams: { providerPrompt: 'none' } };
  }

  /** The library is loaded with the first sign-in. */
  private async createClient(settings: UserManagerSettings): Promise<OidcClient> {
    const { OidcClient } = await import('./OidcClient');
    OidcClient.logTo((text) => this.log(text));
    return new OidcClient(settings, this.navigators);
  }

  private async renew(client: OidcClient, authority: string): Promise<SignedInUser> {
    const user = await client.signinSilent();
    if (!user) throw new Error(`${authority} has answered without a user.`);
    return this.convertToUserLoginOptions(JSON.parse(user.toStorageString()), await this.getCookiesForAuthorityUrl(authority));
  }

  private convertToUserLoginOptions(user: StoredUser, cookies: Cookie[]): SignedInUser {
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
}
