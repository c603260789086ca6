import type { FileHandlingService } from '../../../workbench/files/FileHandlingService';

/**
 * Reads a file in the encoding that it names itself, or in the one that it has: other programs write Latin letters and UTF-16 too, and call them
 * UTF-8. Saving writes UTF-8, so the text says that.
 */
export async function loadXml(files: FileHandlingService, uri: string): Promise<string> {
  const text = await files.load(uri);
  if (!/[\uFFFD\0]/.test(text)) return text;
  const bytes = await files.loadBytes(uri);
  const [, encoding] = /^[^>]*?\sencoding=["']([\w-]+)["']/.exec(text) ?? [];
  const decoded = decode(bytes, getUtf16(bytes) ?? encoding ?? 'utf-8');
  return decoded.replace(/^([^>]*?\sencoding=["'])[\w-]+/, '$1UTF-8');
}

function decode(bytes: Uint8Array, encoding: string): string {
  try {
    return new TextDecoder(encoding, { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

function getUtf16([first, second]: Uint8Array): string | null {
  if (first === 0xff && second === 0xfe) return 'utf-16le';
  return first === 0xfe && second === 0xff ? 'utf-16be' : null;
}
