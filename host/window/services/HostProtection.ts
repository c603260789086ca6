/*
 * Marks protected texts with a prefix, so that both methods return a text unchanged when there is
 * nothing to do. They share one map from protected to clear text, which spares further calls to
 * the host.
 */
import type { CredentialProtection } from '../../../workbench/user-logins/CredentialProtection';
import { callHostNow } from '../shell/connectHost';

const prefix = 'protected:';

/** The host has the key. It is asked once for each text: the page stands still meanwhile. */
export class HostProtection implements CredentialProtection {
  private readonly revealed = new Map<string, string | null>();

  protect(text: string): string {
    if (text.startsWith(prefix)) return text;
    const [known] = [...this.revealed].find(([, clear]) => clear === text) ?? [];
    const safe = known ?? prefix + callHostNow<string>('credentials', 'protect', text);
    this.revealed.set(safe, text);
    return safe;
  }

  reveal(text: string): string | null {
    if (!text.startsWith(prefix)) return text;
    const known = this.revealed.get(text);
    // Only undefined means not yet asked; a null from the host is remembered too.
    const clear = known === undefined ? callHostNow<string | null>('credentials', 'reveal', text.slice(prefix.length)) : known;
    this.revealed.set(text, clear);
    return clear;
  }
}
