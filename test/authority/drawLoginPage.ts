/*
 * Writes the sign-in page of the development authority, lists the users with their passwords below
 * the form, and can fill in and submit the form by script.
 */
import type { ServerResponse } from 'node:http';
import type { AuthorityUser } from './startAuthority';

interface LoginPage {
  users: Record<string, AuthorityUser>;
  /** Who signs in without a hand on the keyboard. */
  personAtLogin: string | null;
  /**
   * Also holds back the script, since a rejected entry would otherwise be submitted again without
   * end.
   */
  hasFailed: boolean;
}

/**
 * The form has no action, so it posts to the address it was loaded from, and the query of the
 * sign-in request stays with it.
 */
export function drawLoginPage(response: ServerResponse, { users, personAtLogin, hasFailed }: LoginPage): void {
  const [user, password] = [personAtLogin ?? '', users[personAtLogin ?? '']?.password ?? ''];
  const hints = Object.entries(users).map(([name, one]) => `<code>${name}</code> / <code>${one.password}</code>`);
  response.setHeader('content-type', 'text/html; charset=utf-8').end(`<!doctype html>
<title>Sign in</title>
<style>
  body { font: 15px system-ui; margin: 48px auto; width: 280px }
  input, button { box-sizing: border-box; display: block; font: inherit; margin: 4px 0 16px; padding: 8px; width: 100% }
</style>
<h1>Sign in</h1>
${hasFailed ? '<p role="alert">Name or password is wrong.</p>' : ''}
<form method="post">
  <label>Name<input name="user" value="${user}" autofocus required></label>
  <label>Password<input name="password" type="password" value="${password}" required></label>
  <button>Sign in</button>
</form>
<p>${hints.join('<br>')}</p>
${personAtLogin && !hasFailed ? '<script>document.querySelector("button").click()</script>' : ''}`);
}
