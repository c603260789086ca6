import type { FileHandlingService } from '../../../workbench/files/FileHandlingService';

/** Reads a file in the encoding that it names itself: other programs write Latin letters and UTF-16 too. Saving writes UTF-8, so the text says that. */
export async function loadXml(files: FileHandlingService, uri: string): Promise<string> {
  const text = await files.load(uri);
  if (!/[\uFFFD\0]/.test(text)) return text;
  const bytes = await files.loadBytes(uri);
  const [, encoding] = /^[^>]*?\sencoding=["']([\w-]+)["']/.exec(text) ?? [];
  const decoded = new TextDecoder(getUtf16(bytes) ?? encoding ?? 'utf-8').decode(bytes);
  return decoded.replace(/^([^>]*?\sencoding=["'])[\w-]+/, '$1UTF-8');
}

function getUtf16([first, second]: Uint8Array): string | null {
  if (first === 0xff && second === 0xfe) return 'utf-16le';
  return first === 0xfe && second === 0xff ? 'utf-16be' : null;
}
