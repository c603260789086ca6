import type { INavigator, IWindow, NavigateParams, NavigateResponse } from 'oidc-client-ts';
import type { HostNetwork } from '../../../contract/network';
import type { HostPopups, PopupEvents } from '../../../contract/popups';
import type { Cookie } from '../../../contract/shell';
import { OidcStrategyBrowser } from '../../../workbench/user-logins/OidcStrategyBrowser';
import type { SignedInUser, UserLoginProvider } from '../../../workbench/user-logins/UserLogin';
import { host } from '../host';

const network = host.get<HostNetwork>('network');
const popups = host.get<HostPopups>('popups');

/** Milliseconds in which an authority answers without the user. */
const silentLimit = 10_000;

/** Shows the authorities in popups of the host, and keeps the cookies of each login with it. */
export class DesktopOidcStrategy extends OidcStrategyBrowser {
  protected override readonly navigators = { popupNavigator: createNavigator(true), iframeNavigator: createNavigator(false) };
  /** Those that wait for the user, by authority. */
  private readonly signins = new Map<string, Promise<SignedInUser>>();

  constructor() {
    super();
    host.offer('popupEvents', {
      redirected: (id, url) => openPopups.get(id)?.onRedirect(url),
      closed: (id) => openPopups.get(id)?.giveUp(),
    } satisfies PopupEvents);
  }

  /** Who asks again gets the page that is open already, and what comes of it. */
  override signin(provider: UserLoginProvider): Promise<SignedInUser> {
    const { authority } = provider.oidcStrategyConfig;
    const running = this.signins.get(authority);
    if (!running) {
      const signin = super.signin(provider).finally(() => this.signins.delete(authority));
      this.signins.set(authority, signin);
      return signin;
    }
    const isShown = [...openPopups.values()].some(({ isVisible }) => isVisible);
    if (isShown) void popups.open(true); // brings it to the front
    return running;
  }

  protected override getCookiesForAuthorityUrl(authority: string): Promise<Cookie[]> {
    return network.getCookies(authority);
  }

  protected override getAllCookies(): Promise<Cookie[]> {
    return network.getCookies();
  }

  /** One that the browser no longer takes must not keep the others away. */
  protected override async restoreCookies(cookies: Cookie[]): Promise<void> {
    const getUrl = ({ secure, domain, path }: Cookie) => `${secure ? 'https' : 'http'}://${domain.replace(/^\./, '')}${path}`;
    await Promise.allSettled(cookies.map((cookie) => network.setCookie({ ...cookie, url: getUrl(cookie) })));
  }

  protected override async restoreCookiesForAuthorityUrl(authority: string, cookies: Cookie[]): Promise<void> {
    await Promise.allSettled(cookies.map((cookie) => network.setCookie({ ...cookie, url: authority })));
  }

  protected override removeCookiesForAuthorityUrl(authority: string): Promise<void> {
    return network.clearCookies(authority);
  }

  protected override removeCookies(): Promise<void> {
    return network.clearCookies();
  }
}

/** Those that are open, by the id of the host. */
const openPopups = new Map<number, Popup>();

function createNavigator(isVisible: boolean): INavigator {
  return {
    async prepare() {
      const id = await popups.open(isVisible);
      openPopups.get(id)?.giveUp(); // it was there already, for another sign-in, and this one takes it over
      const popup = new Popup(id, isVisible);
      openPopups.set(id, popup);
      return popup;
    },
    callback: async () => {}, // for the page to which an authority returns, which is never loaded
  };
}

class Popup implements IWindow {
  /** Gets every address to which the popup goes. */
  onRedirect: (url: string) => void = () => {};
  /** The user has closed it, maybe before it has shown anything. */
  giveUp!: () => void;
  private readonly ending = new Promise<never>((_, reject) => {
    this.giveUp = () => reject(new Error('The browser window was closed before the authority had answered.'));
  });

  constructor(
    private readonly id: number,
    readonly isVisible: boolean,
  ) {
    this.ending.catch(() => {}); // nobody may be waiting yet
  }

  /** Leads to the authority and waits until it sends the user back to the application. */
  async navigate({ url }: NavigateParams): Promise<NavigateResponse> {
    const { searchParams } = new URL(url);
    const redirectAddress = searchParams.get('redirect_uri') ?? searchParams.get('post_logout_redirect_uri') ?? '';
    const answer = new Promise<NavigateResponse>((resolve) => {
      this.onRedirect = (address) => address.startsWith(redirectAddress) && resolve({ url: address });
    });
    const impatience = this.isVisible ? undefined : setTimeout(this.giveUp, silentLimit);
    try {
      await Promise.race([this.ending, popups.navigate(this.id, url, redirectAddress)]);
      return await Promise.race([this.ending, answer]);
    } finally {
      clearTimeout(impatience);
      this.close();
    }
  }

  close(): void {
    if (openPopups.get(this.id) !== this) return;
    openPopups.delete(this.id);
    popups.close(this.id).catch(() => {}); // the user was faster
  }
}
