/*
 * Registers the menus of the engine browser: the lists in the editor title, the users of an
 * engine, the engine in the tree, and a deploy item added to the menus of files and tabs. Items
 * carry just a command name and its arguments, so choosing one runs a command registered
 * elsewhere. The user menu is put together from the logins known at that moment, the others from
 * fixed entries.
 */
import { assertNotNull } from '../../base/assertNotNull';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import type { UserLogin } from '../../workbench/user-logins/UserLogin';

const divider: MenuItem = { type: 'divider' };
/**
 * The toolbar of the lists opens the menu by this same text, so both must change together.
 */
const userMenuId = 'tolvane-browser/user-list/logged-in-users';
/** Of an engine in the tree, also while it is offline. */
export const engineMenuId = 'tolvane-browser/tree/engine';

/**
 * The two deploy items are put into menus that others own, each after a divider that must exist
 * there by that id.
 */
export function registerMenus(halvek: Halvek): void {
  const { menus } = halvek;
  menus.registerMenu('tolvane-browser/editor-title', (engineDocument: { engineUrl: string }) =>
    (
      [
        ['Process Models', 'process-models', 'tolvaneBrowser.openProcessModelListPage'],
        ['Process Instances', 'process-instances', 'tolvaneBrowser.openProcessInstanceListPage'],
        ['Cyclic Timers', 'cyclic-timers-list', 'tolvaneBrowser.openCyclicTimersListPage'],
      ] as const
    ).map(([label, id, command]) => ({
      type: 'command',
      label,
      id: `tolvane-browser/editor-title/${id}`,
      command,
      commandArgs: [engineDocument],
    })),
  );
  menus.registerMenu(userMenuId, (args: UserMenuArgs) => buildUserMenu(halvek, args));
  menus.registerMenu(engineMenuId, ({ engineUrl }: { engineUrl: string }) => [
    { type: 'command', label: 'Sign in ...', id: `${engineMenuId}/sign-in`, command: 'engine.signIn', commandArgs: [engineUrl] },
    buildRootAccessItem(engineMenuId, engineUrl),
  ]);
  addDeployItem(halvek, 'std/file-explorer/file', 'divider-before-new-file-commands', 'metadata.uri');
  addDeployItem(halvek, 'std/editor/editor-tab', 'divider-before-split-commands', 'uri');
}

/** In the menus of files and tabs. It can be chosen for diagrams. */
function addDeployItem({ menus }: Halvek, menuId: string, previousItem: string, name: string): void {
  // The place is named by the full id, for example
  // "std/editor/editor-tab/divider-before-split-commands". The added divider then separates the
  // new item from what follows.
  menus.registerMenuModifier(menuId, (items, { uri }: { uri?: string }) => {
    assertNotNull(uri, name);
    return menus.insertAfterMenuItem(items, `${menuId}/${previousItem}`, [
      {
        type: 'command',
        label: 'Deploy to Engine ...',
        id: `${menuId}/deploy-to-engine`,
        command: 'engine.deployBpmnFromFile',
        commandArgs: [uri],
      },
      divider,
    ]);
  });
}

interface UserMenuArgs {
  engineUrl: string;
  /** The authority that the engine trusts; unknown until the engine has told it. */
  authorityUrl?: string;
}

/** Who is signed in, and as whom the engine is asked. */
function buildUserMenu(halvek: Halvek, { engineUrl, authorityUrl }: UserMenuArgs): MenuItem[] {
  // Adds the common prefixes: "sign-in" and "signIn" become the id
  // "tolvane-browser/user-list/logged-in-users/sign-in" and the command "engine.signIn".
  const item = (label: string, id: string, command: string, commandArgs: unknown[], more: { icon?: string; checked?: boolean } = {}) =>
    ({ type: 'command', label, id: `${userMenuId}/${id}`, command: `engine.${command}`, commandArgs, ...more }) as const;
  const rootAccess = buildRootAccessItem(userMenuId, engineUrl);
  // Without an authority nobody can sign in, so the token is the one way left.
  if (!authorityUrl) return [rootAccess];

  const activeUser = halvek.engines.getCurrentActiveUser(engineUrl);
  const logins = halvek.userLogins.getUserLoginsByAuthority(halvek.engines.getAuthority(engineUrl) ?? '');
  // Passes the id of the login alone; the commands have to look up the rest.
  const getArgs = ({ id }: UserLogin) => [{ engineUrl, userLogin: { id } }];
  const signOut = (userLogin: UserLogin, id: string) => item(`Sign out ${userLogin.displayName}`, id, 'signOut', getArgs(userLogin));
  // Logins are sorted by name in a copy, and a name like "Test User" gives the id part
  // "test-user". Unselecting is the same selectUser command without a userLogin. With an active
  // user just that one can be signed out; with none there is a sign-out item for each login, told
  // apart by the external user id.
  return [
    ...logins
      .toSorted((a, b) => a.displayName.localeCompare(b.displayName))
      .map((userLogin) =>
        item(userLogin.displayName, userLogin.displayName.toLowerCase().replaceAll(/\s/g, '-'), 'selectUser', getArgs(userLogin), {
          icon: userLogin.id === activeUser?.id ? undefined : registerPicture(halvek, userLogin), // it would hide the check mark
          checked: userLogin.id === activeUser?.id,
        }),
      ),
    ...(logins.length > 0 ? [divider] : []),
    ...(logins.length > 0 && activeUser ? [item(`Unselect ${activeUser.displayName}`, 'unselect', 'selectUser', [{ engineUrl }])] : []),
    item('Sign in ...', 'sign-in', 'signIn', [engineUrl], { icon: 'tolvaneBrowser/user-list/add-user' }),
    ...(activeUser ? [signOut(activeUser, 'sign-out')] : logins.map((login) => signOut(login, `sign-out-${login.providerExternalUserId}`))),
    item('Configure OAuth', 'configure-oauth', 'showOAuthConfigurationModal', [engineUrl]),
    divider,
    rootAccess,
  ];
}

/**
 * Used in two menus, so the menu id goes into the item id to keep the two apart.
 */
const buildRootAccessItem = (menuId: string, engineUrl: string): MenuItem => ({
  type: 'command',
  label: 'Set Root Access Token',
  id: `${menuId}/use-token`,
  command: 'engine.setRootAccessToken',
  commandArgs: [engineUrl],
});

/** The id of an icon with the picture that the authority has of the user. */
function registerPicture({ icons }: Halvek, { id: userId, originalProviderPayload }: UserLogin): string {
  // Without a picture the common user icon is used and nothing is registered.
  const { picture } = originalProviderPayload.user.profile;
  if (!picture) return 'tolvaneBrowser/landing-page/user-selection';
  const id = `icon-${userId}`;
  // The id comes from the user, so building the menu again registers the picture under the same
  // id: user 42 has "icon-42".
  icons.registerIcons({ [id]: <img className="user-picture" src={picture} alt="" /> });
  return id;
}
