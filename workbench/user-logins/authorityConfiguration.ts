import type { SettingsMediator } from '../settings/SettingsMediator';
import type { OidcStrategyConfig } from './UserLogin';

/** The client as which the workbench signs users in at an authority. */
export interface AuthorityConfiguration {
  clientId: string;
  scope: string;
  responseType: string;
}

/** By the address of the authority; "*" stands for all without an entry. */
type AuthorityConfigurations = Record<string, Partial<AuthorityConfiguration>>;

export const authorityConfigurationSetting = 'tolvaneBrowser.authorityConfiguration';

export function getAuthorityConfigurations(settings: SettingsMediator): AuthorityConfigurations {
  const stored = settings.get<AuthorityConfigurations | null>(authorityConfigurationSetting);
  return typeof stored === 'object' && stored !== null ? stored : {}; // the user may have written anything
}

export function getDefaultAuthorityConfiguration(settings: SettingsMediator): AuthorityConfiguration {
  return { ...settings.getDefault<Record<'*', AuthorityConfiguration>>(authorityConfigurationSetting)['*'] };
}

/** The entry of the authority, or the one for all, whose client authorities without refresh tokens don't know. */
export function getAuthorityConfiguration(settings: SettingsMediator, authority = '*', hasRefreshTokens = true): AuthorityConfiguration {
  const { [authority]: own, '*': common } = getAuthorityConfigurations(settings);
  const configuration = { ...getDefaultAuthorityConfiguration(settings), ...(own ?? common) };
  return own || hasRefreshTokens ? configuration : { ...configuration, clientId: 'dornel_quarrow', responseType: 'id_token token' };
}

export function toStrategyConfig(authority: string, { clientId, scope, responseType }: AuthorityConfiguration): OidcStrategyConfig {
  return { authority, client_id: clientId, scope, response_type: responseType };
}
