/*
 * Plays signing in and out through the whole application, with an engine and an authority that are
 * started for each test. The helpers start the authority first, because the engine has to name its
 * address, and then the application. Tests steer it by sending JavaScript as text into a window,
 * so many constants here are expressions that are evaluated there, each time anew. A number after
 * such a text picks the window, counted from 0. What the authority was asked is read from its
 * `requests`.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { type AuthorityOptions, startAuthority } from '../authority/startAuthority';
import { startApp } from '../driver/startApp';
import { startEngine } from '../engine/startEngine';

/**
 * Both servers end with the test, also when it fails.
 */
async function startEngineAndAuthority(options?: AuthorityOptions, rootAccessToken?: string) {
  const authority = await startAuthority(options);
  const engine = await startEngine({ authorityUrl: authority.url, rootAccessToken });
  onTestFinished(async () => {
    await Promise.all([engine.close(), authority.close()]);
  });
  return { authority, engine };
}

/**
 * Returns once the engine is online. An engine that refuses the root access therefore needs an
 * authority that signs somebody in by itself, or this waits in vain.
 */
async function startWithEngine(options?: AuthorityOptions, rootAccessToken?: string) {
  const { authority, engine } = await startEngineAndAuthority(options, rootAccessToken);
  const app = startApp();
  await app.waitFor('window.halvek?.isInitialized');
  await app.driver.run(`halvek.settings.set('engines.installations', [{ engineUrl: '${engine.url}' }])`);
  await app.waitFor(`halvek.engines.getTolvanes().length && halvek.engines.isCurrentlyOnline('${engine.url}')`);
  // `engineUser`, `token` and `askEngine` are source text, not values. A test passes them to
  // `driver.run` or builds them into a condition for `waitFor`.
  return {
    ...app,
    authority,
    engine,
    engineUser: `halvek.engines.getIdentityForRequest('${engine.url}').userId`,
    token: `halvek.engines.getIdentityForRequest('${engine.url}').token`,
    askEngine: `halvek.engines.getClient('${engine.url}').processInstances
      .query({}, { identity: halvek.engines.getIdentityForRequest('${engine.url}') }).then(({ totalCount }) => totalCount)`,
    signIn: () => app.driver.run(`halvek.commands.executeCommand('engine.signIn', ['${engine.url}'])`),
  };
}

/** As the user would do it. */
const closePopups = `Promise.all([1, 2, 3, 4, 5].map((id) => {
  const call = { service: 'popups', method: 'close', args: [id] };
  return fetch('/window/' + shellSetup.windowId, { method: 'POST', body: JSON.stringify(call) });
})).then(() => true)`;

test('an engine of the settings goes away and comes back', async () => {
  const { driver, engine, waitFor } = await startWithEngine();
  // The listener is set before the connection breaks, so the event of the return can not be
  // missed.
  await driver.run(`halvek.engines.on('EVENT_ENGINE_RECONNECTED', () => (window.isBack = true))`);
  const accept = engine.refuseConnections();
  await waitFor(`!halvek.engines.isCurrentlyOnline('${engine.url}')`);
  accept();
  await waitFor(`window.isBack && halvek.engines.isCurrentlyOnline('${engine.url}')`);
});

test.each([
  { version: '3.2.0', renewal: 'POST /connect/token' },
  { version: '3.1.2', renewal: 'GET /connect/authorize' }, // knows no refresh tokens
])('all windows share the users of an authority $version', async ({ version, renewal }) => {
  const { authority, askEngine, driver, engineUser, home, host, exit, signIn, token, waitFor } = await startWithEngine({ version });
  // A text and not undefined, because undefined is the very result that a cancelled sign-in gives.
  // The poll below could not tell the two apart otherwise.
  let firstSignIn: unknown = 'waits for the user';
  void signIn().then((userLogin) => {
    firstSignIn = userLogin;
  });
  // The popup may not be open yet at the first try, so closing is repeated until the sign-in has
  // ended.
  await expect.poll(() => driver.run(closePopups).then(() => firstSignIn)).toBeUndefined();
  expect(await driver.run(engineUser)).toBe('spare_grant');

  authority.setPersonAtLogin('ada');
  expect(await signIn()).toMatchObject({ providerExternalUserId: 'ada', displayName: 'Ada Lovelace' });
  expect(await driver.run(engineUser)).toBe('ada');
  // An answer at all is the point: the engine accepts ada's token. The count is 0 because no
  // process was started.
  expect(await driver.run(askEngine)).toBe(0);

  await driver.run(`halvek.commands.executeCommand('std.window.new')`);
  await waitFor(`window.halvek?.isInitialized && ${engineUser} === 'ada'`, 1);
  const oldToken = await driver.run<string>(token);
  // Remembers where the log stands, so that requests of the sign-in are not counted as renewals.
  const requestCount = authority.requests.length;
  await driver.run(`halvek.userLogins.updateUserLoginProviderAndRefreshLogins(halvek.userLogins.getUserLoginProviders()[0])`, 1);
  // Window 1 asked for the renewal, yet both must get a new token, and the same one. A single
  // request to the authority shows that the windows do not renew each on their own.
  for (const window of [0, 1]) await waitFor(`${token} !== '${oldToken}'`, window);
  expect(await driver.run(token, 1)).toBe(await driver.run(token, 0));
  expect(authority.requests.slice(requestCount).filter((request) => request === renewal)).toHaveLength(1);

  const files = readdirSync(join(home, '.tolvane/quarrow-dev/slots')).map((name) =>
    readFileSync(join(home, '.tolvane/quarrow-dev/slots', name), 'utf8'),
  );
  expect(files.join()).not.toMatch(/eyJhbGciOi|refresh_token/); // no token lies open: each begins with {"alg":
  // A killed host has no chance to store anything on its way out, so the login must already be on
  // the disk.
  host.kill('SIGKILL');
  await exit;

  const next = startApp({ home });
  // Waiting in window 1 shows that the second window is opened again too, with its user.
  await next.waitFor(`window.halvek?.isInitialized && ${engineUser} === 'ada'`, 1);
  await next.driver.run(`halvek.userLogins.signout(halvek.userLogins.getUserLogins()[0])`, 1);
  for (const window of [0, 1]) await next.waitFor(`${engineUser} === 'spare_grant'`, window);
  expect(authority.requests).toContain('GET /connect/endsession');
});

test('each engine gets the login of its own authority, also where the same name signs in at both', async () => {
  const { authority, driver, engine, waitFor } = await startWithEngine();
  const other = await startEngineAndAuthority();
  // The same engine under two more host names, which count as engines of their own because engines
  // are told apart by address.
  const [misled, found] = ['localhost', 'found.localhost'].map((host) => engine.url.replace('127.0.0.1', host));
  const installations = [
    { engineUrl: engine.url },
    { engineUrl: other.engine.url },
    { engineUrl: misled, authorityUrl: other.authority.url }, // it names another authority itself
  ];
  const urls = JSON.stringify([...installations.map(({ engineUrl }) => engineUrl), found]);
  await driver.run(`halvek.settings.set('engines.installations', ${JSON.stringify(installations)})`);
  await waitFor('halvek.engines.getTolvanes().length === 3');
  // The list replaces the earlier one, so the known engines are passed along with the found one.
  await driver.run(`halvek.engines.syncFromTolvanes([...halvek.engines.getTolvanes(), { engineUrl: '${found}', isFound: true }])`);
  await waitFor(`${urls}.every((url) => halvek.engines.isCurrentlyOnline(url) && halvek.engines.getEngineInfoFromCache(url))`);
  const getIssuers = () =>
    driver.run(`${urls}.map((url) => {
      const [, payload] = halvek.engines.getIdentityForRequest(url).token.split('.');
      return payload ? JSON.parse(atob(payload)).iss : null;
    })`);

  // Ada exists at both authorities, so her name alone can not decide which token an engine gets.
  for (const { setPersonAtLogin } of [authority, other.authority]) setPersonAtLogin('ada');
  for (const url of [engine.url, other.engine.url]) await driver.run(`halvek.commands.executeCommand('engine.signIn', ['${url}'])`);
  // Chooses a login of the first authority for an engine whose entry names the other one. The
  // token must not be handed over: the third issuer stays null, also after all logins were
  // renewed.
  await driver.run(`halvek.engines.setActiveUser('${misled}', halvek.engines.getCurrentActiveUser('${engine.url}'))`);
  expect(await getIssuers()).toEqual([authority.url, other.authority.url, null, null]);
  await driver.run(`Promise.all(halvek.userLogins.getUserLogins().map((userLogin) => halvek.userLogins.refresh(userLogin)))`);
  expect(await getIssuers()).toEqual([authority.url, other.authority.url, null, null]);
  await driver.run(`halvek.userLogins.signout(halvek.engines.getCurrentActiveUser('${other.engine.url}'))`);
  expect(await getIssuers()).toEqual([authority.url, null, null, null]);
});

test('an engine with a root access of its own is online for those who sign in, until they sign out', async () => {
  const { authority, engine } = await startEngineAndAuthority({}, 'TopSecret');
  const { driver, waitFor } = startApp();
  const isOnline = `halvek.engines.isCurrentlyOnline('${engine.url}')`;
  await waitFor('window.halvek?.isInitialized');
  await driver.run(`halvek.settings.set('engines.installations', [{ engineUrl: '${engine.url}' }])`);
  // Facts about the engine arrive although the root access is refused, so this waits for them and
  // not for the engine to be online.
  await waitFor(`!!halvek.engines.getEngineInfoFromCache('${engine.url}')`);
  authority.setPersonAtLogin('ada');
  await driver.run(`halvek.commands.executeCommand('engine.signIn', ['${engine.url}'])`);
  await waitFor(isOnline);

  await driver.run(`halvek.engines.on('EVENT_ENGINE_CONNECTION_LOST', () => (window.isTold = true))`);
  await driver.run(`halvek.userLogins.refresh(halvek.userLogins.getUserLogins()[0])`);
  // A new token must not look like a lost connection. The flag would keep even a short
  // interruption that a later look at the state would miss.
  expect(await driver.run(`${isOnline} && !window.isTold`)).toBe(true);
  const accept = engine.refuseConnections();
  await waitFor(`window.isTold && !${isOnline}`);
  accept();
  await waitFor(isOnline);

  // The login is source text as well: 'undefined' is evaluated in the window and chooses nobody.
  const select = (userLogin: string) =>
    driver.run(`halvek.commands.executeCommand('engine.selectUser', [{ engineUrl: '${engine.url}', userLogin: ${userLogin} }])`);
  const notices = (text: string) => `document.querySelector('.editor').innerText.includes('${text}')`;
  await driver.run(`halvek.commands.executeCommand('tolvaneBrowser.openProcessInstanceListPage', [{ engineUrl: '${engine.url}' }])`);
  await select('undefined');
  // Without a user the page has to ask for a login and must not claim that the connection is lost,
  // since the engine still answers.
  await waitFor(`!${isOnline} && ${notices('You are not logged in')} && !${notices('Connection to engine lost')}`);
  await waitFor(`document.querySelector('.menu-bar [title*="Sign in to the engine first"]') !== null`);
  await select('halvek.userLogins.getUserLogins()[0]');
  await waitFor(`${isOnline} && !${notices('You are not logged in')}`);

  // The flag is still set from the refused connections above, so it is cleared before the sign-out
  // has to set it again.
  await driver.run(`window.isTold = false; halvek.userLogins.signout(halvek.userLogins.getUserLogins()[0])`);
  await waitFor(`window.isTold && !${isOnline}`);
});

test.each([
  ['accepts', undefined],
  ['refuses', 'TopSecret'],
])('an authority that knows the user needs no question, also where the engine %s the root access', async (_answer, rootAccessToken) => {
  // No test code signs in here. With 'TopSecret' the engine comes online only through grace, so
  // the helper returning is already half of the proof.
  const { engineUser, waitFor } = await startWithEngine({ automaticUser: 'grace' }, rootAccessToken);
  await waitFor(`${engineUser} === 'grace'`);
});

test('a login is renewed without being used where nobody was chosen, and ends when the authority ends it', async () => {
  const { authority, driver, engine, engineUser, signIn } = await startWithEngine();
  // Turns success and failure into true and false, so a failed renewal can be compared instead of
  // ending the test.
  const refresh = () => driver.run(`halvek.userLogins.refresh(halvek.userLogins.getUserLogins()[0]).then(() => true, () => false)`);
  authority.setPersonAtLogin('ada');
  await Promise.all([signIn(), signIn()]); // an impatient second click
  // Both clicks have to share one sign-in, so the login form is sent once.
  expect(authority.requests.filter((request) => request === 'POST /connect/authorize')).toHaveLength(1);
  await driver.run(`halvek.commands.executeCommand('engine.selectUser', [{ engineUrl: '${engine.url}' }])`);
  // The entries are evaluated in order: first the renewal, then who is used. Nobody was chosen, so
  // the engine keeps 'spare_grant' although ada's login works.
  expect([await refresh(), await driver.run(engineUser)]).toEqual([true, 'spare_grant']);

  await driver.run(`halvek.engines.setActiveUser('${engine.url}', halvek.userLogins.getUserLogins()[0])`);
  authority.endLogins();
  // The renewal now fails, and the engine falls back from ada, who was chosen just before, to
  // 'spare_grant'.
  expect([await refresh(), await driver.run(engineUser)]).toEqual([false, 'spare_grant']);
  const messages = await driver.run<string[]>('halvek.notifications.getAllNotifications().map(({ options }) => options.content)');
  expect(messages.join()).toContain('Ada Lovelace was signed out by the authority of "Development engine".');
});
