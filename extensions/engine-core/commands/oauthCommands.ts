/*
 * Lets the user view and change the OAuth client settings that apply to an authority, stored in
 * one setting as a map from authority to configuration, with '*' as the default for all engines.
 * The quick jump picks an engine or the default and passes its URL to the dialog command. That
 * command resolves the URL to an authority, asks for the effective configuration, and writes back
 * on Save or Reset.
 */
import { omit } from 'es-toolkit';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import {
  type AuthorityConfiguration,
  authorityConfigurationSetting,
  getAuthorityConfiguration,
  getAuthorityConfigurations,
  getDefaultAuthorityConfiguration,
} from '../../../workbench/user-logins/authorityConfiguration';
import type { QuickJumpEntry } from '../../../workbench/views/QuickJumpView';

/** The client as which the workbench signs users in, by authority. */
export const oauthCommands: CommandTable = {
  'engine.getEffectiveAuthorityConfig': {
    async run({ settings, userLogins }, authority?: string): Promise<AuthorityConfiguration> {
      // With no authority, or with a stored entry for it, the authority need not be asked about
      // refresh tokens, which saves a request.
      const isConfigured = !authority || getAuthorityConfigurations(settings)[authority];
      const hasRefreshTokens = isConfigured ? undefined : await userLogins.authoritySupportsClientWithRefreshToken(authority);
      return getAuthorityConfiguration(settings, authority, hasRefreshTokens);
    },
  },
  'engine.chooseEngineToConfigureOAuth': {
    search: ['Configure OAuth ...', 'Authority Configuration ...', 'Set clientId and scope ...'],
    run({ engines, quickJump }) {
      const command = 'engine.showOAuthConfigurationModal';
      // Engines that are offline are left out of the list; the default entry is there regardless.
      const online = engines.getTolvanes().filter(({ engineUrl }) => engines.isCurrentlyOnline(engineUrl));
      const entries: QuickJumpEntry[] = online.map(({ engineUrl, name }) => ({
        type: 'command',
        label: name,
        sublabel: engineUrl,
        command,
        commandArgs: [engineUrl],
      }));
      quickJump.show({
        prompt: 'Select Tolvane for which to configure OAuth ...',
        entries: [{ type: 'command', label: 'Default (all engines)', command }, ...entries],
      });
    },
  },
  'engine.showOAuthConfigurationModal': { run: showConfiguration },
};

async function showConfiguration({ commands, dialog, engines, settings }: Halvek, engineUrl?: string): Promise<void> {
  const info = engineUrl ? engines.getEngineInfoFromCache(engineUrl) : null;
  // Null means that no engine was given and the default is meant; undefined means that nothing is
  // cached for the given engine, so its authority is unknown and there is no key to store under.
  if (info === undefined)
    throw new Error(`The engine "${engines.getEngineName(engineUrl!)}" was never reached. Start it or check the connection.`);
  // An empty address also becomes undefined, so an engine without an authority edits the '*'
  // entry.
  const authority = info?.authorityAddress || undefined;
  const key = authority ?? '*';
  const configuration = (await commands.executeCommand('engine.getEffectiveAuthorityConfig', [authority])) as AuthorityConfiguration;

  const { response, formData = {} } = await dialog.open({
    title: 'Configure OAuth',
    content: [
      { type: 'text_input', id: 'engineUrl', label: 'Engine URL', readonly: true, value: engineUrl ?? '*' },
      { type: 'text_input', id: 'clientId', label: 'Client ID', focus: true, value: configuration.clientId },
      { type: 'text_input', id: 'scope', label: 'Scope', value: configuration.scope },
      { type: 'text_input', id: 'responseType', label: 'Response Type', value: configuration.responseType },
    ],
    actions: [
      { response: 'cancel', label: 'Cancel', cancel: true },
      { response: 'reset', label: 'Reset' },
      { response: 'save', label: 'Save', default: true },
    ],
  });
  // Read after the dialog has closed, so entries changed while it was open are not overwritten
  // with old ones.
  const stored = getAuthorityConfigurations(settings);
  if (response === 'save') {
    // A missing field becomes an empty string, and "  abc " is stored as "abc".
    const [clientId, scope, responseType] = ['clientId', 'scope', 'responseType'].map((field) => String(formData[field] ?? '').trim());
    settings.set(authorityConfigurationSetting, { ...stored, [key]: { clientId, scope, responseType } });
  } else if (response === 'reset') {
    // Reset drops the entry of a single authority, while the '*' entry is replaced by the default
    // configuration and so stays in the map.
    const others = omit(stored, [key]);
    settings.set(authorityConfigurationSetting, authority ? others : { ...others, '*': getDefaultAuthorityConfiguration(settings) });
  }
}
