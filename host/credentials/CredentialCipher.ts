/*
 * Encrypts and decrypts short texts with AES-256-GCM under one key that is loaded once. Both
 * directions share the layout vector, tag, content in base64, so changing one length or the order
 * makes stored texts unreadable.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import type { HostCredentials } from '../../contract/credentials';
import { log } from '../log';

const algorithm = 'aes-256-gcm';
const vectorLength = 12;
const tagLength = 16;

/** Encrypts what windows store of logins and tokens. The key is fetched when it is needed first. */
export class CredentialCipher implements HostCredentials {
  private key: Promise<Buffer> | null = null;

  constructor(private readonly loadKey: () => Promise<Buffer>) {}

  async protect(text: string): Promise<string> {
    // A new vector for each text: GCM must not use one twice with the same key.
    const vector = randomBytes(vectorLength);
    const cipher = createCipheriv(algorithm, await this.getKey(), vector);
    const content = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
    // The text "abc" gives 12 + 16 + 3 = 31 bytes, or 44 characters. The tag exists only after
    // final.
    return Buffer.concat([vector, cipher.getAuthTag(), content]).toString('base64');
  }

  async reveal(text: string): Promise<string | null> {
    const bytes = Buffer.from(text, 'base64');
    try {
      const decipher = createDecipheriv(algorithm, await this.getKey(), bytes.subarray(0, vectorLength));
      decipher.setAuthTag(bytes.subarray(vectorLength, vectorLength + tagLength));
      // The final call throws when the tag does not match, so changed content gives null and no
      // partial text.
      return decipher.update(bytes.subarray(vectorLength + tagLength), undefined, 'utf8') + decipher.final('utf8');
    } catch {
      log('warn', 'A stored login or token was protected with another key and cannot be read. Please sign in again.');
      return null;
    }
  }

  private getKey(): Promise<Buffer> {
    // Keeps the promise, not the key, so calls at the same time share one load.
    this.key ??= this.loadKey();
    return this.key;
  }
}
