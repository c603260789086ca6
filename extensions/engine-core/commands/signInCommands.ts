/*
 * Decides with whose rights an engine is asked: those of a signed-in user or the engine's root
 * access. Signing in goes from the engine to its authority, from there to a login provider, and
 * ends with the new login as the engine's active user. A separate listener warns when a login ends
 * because its refresh failed. State lies with `engines`, `userLogins` and `settings`; nothing is
 * kept here.
 */
import { escapeMarkdown } from '../../../base/escapeMarkdown';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { type AuthorityConfiguration, toStrategyConfig } from '../../../workbench/user-logins/authorityConfiguration';
import type { UserLogin } from '../../../workbench/user-logins/UserLogin';
import { offerAuthorityConfigurationMigration } from '../offerAuthorityConfigurationMigration';

interface UserArgs {
  engineUrl: string;
  /** Its id will do: what else a login holds belongs into no argument. */
  userLogin: Pick<UserLogin, 'id'>;
}

const autoLoginSetting = 'tolvaneBrowser.autoLogin';

/**
 * The arguments differ in shape: signIn and setRootAccessToken take the bare URL of the engine,
 * selectUser and signOut an object.
 */
export const signInCommands: CommandTable = {
  /** Without a login the engine's requests go out with its root access. */
  'engine.selectUser': {
    run: ({ engines }, { engineUrl, userLogin }: Partial<UserArgs> & { engineUrl: string }) => engines.setActiveUser(engineUrl, userLogin),
  },
  'engine.signIn': { run: signIn },
  'engine.signOut': {
    async run({ dialog, settings, userLogins }, { userLogin: { id } }: UserArgs) {
      // The argument carries no more than the id, so the full login is looked up when the command
      // runs.
      const userLogin = userLogins.findUserLogin(id);
      if (!userLogin) return; // signed out in another window
      // The question comes with automatic login alone, as it is also the place to turn that off.
      // Otherwise the user is signed out at once.
      if (settings.get(autoLoginSetting)) {
        const { response, formData } = await dialog.open({
          title: 'Sign Out',
          content: [
            { type: 'markdown', text: `Do you want to sign out **${escapeMarkdown(userLogin.displayName)}**?` },
            { type: 'checkbox', id: 'disableAutoLogin', label: 'Disable automatic login', checked: false },
          ],
          actions: [
            { response: 'cancel', label: 'Cancel', cancel: true },
            { response: 'signout', label: 'Sign Out', default: true },
          ],
        });
        // A cancel leaves both the login and the setting alone. After a yes the setting is written
        // first, then the sign-out follows.
        if (response !== 'signout') return;
        if (formData?.disableAutoLogin) settings.set(autoLoginSetting, false);
      }
      await userLogins.signout(userLogin);
    },
  },
  /** Also for an engine that is offline: it may only refuse the present token. */
  'engine.setRootAccessToken': {
    async run({ dialog, engines }, engineUrl: string) {
      const { response, formData } = await dialog.open({
        title: 'Set root access token',
        content: { type: 'text_input', id: 'rootAccessToken', multiline: true, focus: true, value: '' },
        actions: [
          { response: 'cancel', label: 'Cancel', cancel: true },
          { response: 'reset', label: 'Reset' },
          { response: 'save', label: 'Save', default: true },
        ],
      });
      // Trimming drops line breaks that come along when a token is pasted into the multiline
      // field. Reset calls the same setter without a token, and Cancel reaches neither line.
      if (response === 'save') engines.setRootAccessTokenForEngine(engineUrl, String(formData?.rootAccessToken ?? '').trim());
      if (response === 'reset') engines.setRootAccessTokenForEngine(engineUrl);
    },
  },
};

/** From here on the engines are asked with their root access, which may do more than the user. */
export function tellOfEndedLogins({ engines, notifications, userLogins }: Halvek): void {
  // Adds a listener on every call, so calling this twice for one workbench would show the warning
  // twice.
  userLogins.on('EVENT_USER_REFRESH_FAILED', (userLogin) => {
    const { authority } = userLogins.getUserLoginProviderByUserLogin(userLogin).oidcStrategyConfig;
    const urls = engines.getConnectedEngines().map(({ url }) => url);
    // Names the connected engines that share the login's authority. With three engines, two of
    // them at that authority, one warning names both.
    const names = urls.filter((url) => engines.getAuthority(url) === authority).map((url) => `"${engines.getEngineName(url)}"`);
    if (names.length === 0) return; // nobody asks for the login any more
    const content = `${userLogin.displayName} was signed out by the authority of ${names.join(', ')}. Sign in again, or go on with root access.`;
    notifications.open({ type: 'warning', content, source: 'engine.signIn' });
  });
}

/**
 * Trouble with the engine or its configuration is thrown to the caller, while a sign-in that fails
 * is shown as a notification. Undefined comes back when the user gives up the migration or when no
 * login results.
 */
async function signIn(halvek: Halvek, engineUrl: string): Promise<UserLogin | undefined> {
  const { commands, engines, notifications, userLogins } = halvek;
  const info = await engines.getEngineInfo(engineUrl);
  const name = engines.getEngineName(engineUrl);
  if (!info) throw new Error(`The engine "${name}" does not answer. Start it or check the connection.`);
  if (!info.authorityAddress) throw new Error(`The engine "${name}" names no authority at which users could sign in.`);
  // The sign-in goes by the authority that `engines` returns. The address that the engine itself
  // reports appears just in the error message, next to the listed one, so that the user can
  // compare them.
  const authority = engines.getAuthority(engineUrl);
  if (!authority) {
    const listed = engines.getTolvaneForEngine(engineUrl)?.authorityUrl;
    throw new Error(
      `The engine "${name}" wants users of ${info.authorityAddress}, but is listed with the authority ${listed}. Correct "engines.installations" in the settings if you trust the engine.`,
    );
  }

  const effective = (await commands.executeCommand('engine.getEffectiveAuthorityConfig', [authority])) as AuthorityConfiguration;
  const configuration = await offerAuthorityConfigurationMigration(halvek, name, authority, effective);
  // Ends before any provider is registered or changed.
  if (!configuration) return;
  const record = { displayName: 'Local Authority', oidcStrategyConfig: toStrategyConfig(authority, configuration) };
  // An existing provider is updated, so the sign-in below uses the configuration just settled.
  // This has to happen before the provider is fetched.
  if (userLogins.loginProviderForAuthorityIsRegistered(authority)) await userLogins.updateUserLoginProvider(record);
  else await userLogins.registerUserLoginProvider(record);
  const provider = userLogins.getUserLoginProviderForAuthority(authority);
  if (!provider) throw new Error(`No UserLoginProvider registered for "${authority}"`);

  try {
    const userLogin = await userLogins.signin(provider);
    // Without a login the active user of the engine stays as it was.
    if (userLogin) engines.setActiveUser(engineUrl, userLogin);
    return userLogin;
  } catch (error) {
    notifications.open({ type: 'error', content: `Sign in failed: ${(error as Error).message}`, source: 'engine.signIn' });
    return;
  }
}
