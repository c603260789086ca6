import type { Cookie } from '../../contract/shell';

/** How users sign in at one authority. */
export interface UserLoginProvider {
  id: string;
  displayName: string;
  oidcStrategyConfig: OidcStrategyConfig;
  /** Older authorities know neither refresh tokens nor the client that uses them. */
  authoritySupportsClientWithRefreshToken: boolean;
}

/** Further settings of the sign-in client may stand beside these. */
export interface OidcStrategyConfig {
  /** Its address; compared as it is written. */
  authority: string;
  client_id: string;
  scope: string;
  response_type: string;
}

/** What a sign-in gives. */
export interface SignedInUser {
  displayName: string;
  /** End of the access token, in seconds since 1970. */
  expiresAt?: number;
  accessToken: string;
  idToken?: string;
  refreshToken?: string;
  providerExternalUserId: string;
  originalProviderPayload: {
    /** The record of the sign-in client. */
    user: StoredUser;
    /** Those of the authority: the session from which the login can be renewed. */
    cookies: Cookie[];
  };
}

export interface StoredUser {
  access_token: string;
  token_type: string;
  id_token?: string;
  refresh_token?: string;
  scope?: string;
  session_state?: string | null;
  expires_at?: number;
  profile: { sub: string; name?: string; email?: string; picture?: string; [claim: string]: unknown };
}

/** A user who is signed in. */
export interface UserLogin extends SignedInUser {
  /** See `getUserLoginId`. A refresh keeps it. */
  id: string;
  providerId: string;
}

/** Two authorities may know the same subject, and mean two people. */
export const getUserLoginId = ({ providerId, providerExternalUserId }: Pick<UserLogin, 'providerId' | 'providerExternalUserId'>): string =>
  `${providerId}/${providerExternalUserId}`;

export interface UserLoginState {
  userLogins: UserLogin[];
  userLoginProviders: UserLoginProvider[];
}

export interface UserLoginEvents {
  EVENT_USER_LOGGED_IN: [userLogin: UserLogin, isRefreshed?: boolean];
  EVENT_USER_LOGGED_OUT: [userLogin: UserLogin];
  /** The authority ended the login. */
  EVENT_USER_REFRESH_FAILED: [userLogin: UserLogin];
  EVENT_USER_LOGIN_PROVIDER_UPDATED: [];
}

/** Speaks with the authorities. A failure with "browser window was closed" in its message means that the user gave up. */
export interface OidcStrategy {
  signin(provider: UserLoginProvider): Promise<SignedInUser>;
  /** Null when the authority has no session of the user. */
  signinSilentInitial(provider: UserLoginProvider): Promise<SignedInUser | null>;
  refresh(provider: UserLoginProvider, userLogin: UserLogin): Promise<SignedInUser>;
  /** A failure with "Error while signout" in its message means that the authority could not sign the user out. */
  signout(provider: UserLoginProvider, userLogin: UserLogin): Promise<void>;
}
