import type { INavigator, IWindow, NavigateParams, NavigateResponse } from 'oidc-client-ts';
import type { HostNetwork } from '../../../contract/network';
import type { HostPopups, PopupEvents } from '../../../contract/popups';
import type { OidcNavigators } from '../../../workbench/user-logins/OidcClient';
import { type AuthoritySession, OidcStrategyBrowser } from '../../../workbench/user-logins/OidcStrategyBrowser';
import type { SignedInUser, UserLogin, UserLoginProvider } from '../../../workbench/user-logins/UserLogin';
import { host } from '../host';

const network = host.get<HostNetwork>('network');
const popups = host.get<HostPopups>('popups');

/** Milliseconds in which an authority answers without the user. */
const silentLimit = 10_000;

/** Shows the authorities in popups of the host, which keep the cookies of each login apart. */
export class DesktopOidcStrategy extends OidcStrategyBrowser {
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

  /** Also in the tabs: the engine's next connection would sign the user in again from there. */
  override async signout(provider: UserLoginProvider, userLogin: UserLogin): Promise<void> {
    await network.clearCookies(provider.oidcStrategyConfig.authority);
    await super.signout(provider, userLogin);
  }

  protected override createNavigators(session: AuthoritySession): OidcNavigators {
    return { popupNavigator: createNavigator(true, session), iframeNavigator: createNavigator(false, session) };
  }
}

/** Those that are open, by the id of the host. */
const openPopups = new Map<number, Popup>();

function createNavigator(isVisible: boolean, session: AuthoritySession): INavigator {
  return {
    async prepare() {
      const id = await popups.open(isVisible, session.cookies);
      openPopups.get(id)?.giveUp(); // it was there already, for another sign-in, and this one takes it over
      const popup = new Popup(id, isVisible, session);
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
    private readonly session: AuthoritySession,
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
      const response = await Promise.race([this.ending, answer]);
      const address = this.session.authority.replace(/\/*$/, '/'); // some cookies belong to the path with the slash
      this.session.cookies = await popups.getCookies(this.id, address);
      return response;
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
