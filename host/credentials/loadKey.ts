import { spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { text } from 'node:stream/consumers';
import { appProtocol } from '../getNames';
import { log } from '../log';
import { writeAtomically } from '../writeAtomically';

/** Where a system keeps secrets: programs that read or write one text. Secrets go in and out by their standard streams. */
interface KeyStore {
  read(): Promise<string>;
  write(key: string): Promise<unknown>;
}

const attributes = ['application', appProtocol, 'purpose', 'credentials'];
/** Milliseconds that the system has; it may ask the user for a password. */
const limit = 60_000;

/**
 * The key of the stored credentials: from the system's key store, or from a file that only this user can read where there is none. Once there
 * is such a file it stays in use.
 */
export async function loadKey(keyFile: string): Promise<Buffer> {
  if (existsSync(keyFile) && process.platform !== 'win32') return Buffer.from(readFileSync(keyFile, 'utf8'), 'base64');
  const store = createKeyStore(keyFile);
  try {
    const stored = await store.read();
    if (stored) return Buffer.from(stored, 'base64');
    const key = randomBytes(32).toString('base64');
    await store.write(key);
    if ((await store.read()) !== key) throw new Error('it did not keep the key');
    return Buffer.from(key, 'base64');
  } catch (error) {
    log('warn', `The system's key store cannot be used (${(error as Error).message}). The key for logins lies in ${keyFile}`);
    const key = randomBytes(32);
    writeAtomically(keyFile, key.toString('base64'));
    return key;
  }
}

function createKeyStore(keyFile: string): KeyStore {
  if (process.platform === 'darwin') {
    const item = `-s ${appProtocol} -a credentials`;
    return {
      // 44: there is no such item
      read: () => run('security', ['find-generic-password', ...item.split(' '), '-w'], '', [44]),
      write: (key) => run('security', ['-i'], `add-generic-password ${item} -w ${key}\n`),
    };
  }
  if (process.platform === 'win32') {
    const convert = (direction: string) => `
      Add-Type -AssemblyName System.Security
      $bytes = [Convert]::FromBase64String([Console]::In.ReadToEnd().Trim())
      [Convert]::ToBase64String([Security.Cryptography.ProtectedData]::${direction}($bytes, $null, 'CurrentUser'))`;
    const runScript = (script: string, input: string) =>
      run('powershell.exe', ['-NoProfile', '-NonInteractive', '-Command', script], input);
    return {
      read: async () => (existsSync(keyFile) ? runScript(convert('Unprotect'), readFileSync(keyFile, 'utf8')) : ''),
      write: async (key) => writeAtomically(keyFile, await runScript(convert('Protect'), key)),
    };
  }
  return {
    // 1: there is no such item
    read: () => run('secret-tool', ['lookup', ...attributes], '', [1]),
    write: (key) => run('secret-tool', ['store', '--label=Tolvane Quarrow', ...attributes], key),
  };
}

/** What the program prints. It fails with any status but 0 and the given ones. */
async function run(program: string, args: string[], input: string, expectedCodes: number[] = []): Promise<string> {
  const child = spawn(program, args, { stdio: ['pipe', 'pipe', 'ignore'], timeout: limit, windowsHide: true });
  const ended = new Promise<number | null>((resolve, reject) => child.on('error', reject).on('close', resolve));
  child.stdin.on('error', () => {}); // it has ended without reading
  child.stdin.end(input);
  const [code, output] = await Promise.all([ended, text(child.stdout)]);
  if (code !== 0 && !expectedCodes.includes(code ?? -1)) throw new Error(`${program} ended with ${code}`);
  return output.trim();
}
