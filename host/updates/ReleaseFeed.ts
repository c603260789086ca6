import { createHash, createPublicKey, verify } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { pipeline } from 'node:stream/promises';
import { type ProductInfo, productInfo } from '../../base/ProductInfo';

export interface Release {
  version: string;
  /** The day of its publication. An old record could be sent for ever: the user sees how old it is. */
  date: string;
  /** Its archive, beside the record of the release. */
  file: string;
  size: number;
  sha512: string;
}

/** Bytes. */
const longestRecord = 2 ** 16;
/** Milliseconds. */
const recordLimit = 30_000;

/** Where the releases are published: for each channel the record of the latest one, signed, as `tools/release.mjs` writes it. */
export class ReleaseFeed {
  constructor(private readonly feed: NonNullable<ProductInfo['updateFeed']>) {}

  /** Null when the channel has none yet. */
  async findRelease(): Promise<Release | null> {
    const channel = productInfo.releaseChannelName;
    const response = await this.request(`${channel}.json`, AbortSignal.timeout(recordLimit));
    if (response.status === 404) return null;
    const record = response.ok && (await readRecord(response).catch(() => null));
    const { version, date, file, size, sha512, signature } = (record || {}) as Release & { signature?: string };
    const key = createPublicKey({ key: Buffer.from(this.feed.publicKey, 'base64'), format: 'der', type: 'spki' });
    const signed = Buffer.from(JSON.stringify([channel, version, date, file, size, sha512]));
    if (!verify(null, signed, key, Buffer.from(String(signature), 'base64')))
      throw new Error(`The server of the updates did not answer with a release of ${productInfo.productName}. Nothing was changed.`);
    return { version, date, file, size, sha512 };
  }

  /** Fails for another file than the published one, but only at its end: nothing may be done with the archive before. */
  async download({ file, size, sha512 }: Release, path: string, signal: AbortSignal, onProgress: (percent: number) => void): Promise<void> {
    const { ok, status, body } = await this.request(file, signal);
    if (!ok || !body) throw new Error(`The update cannot be downloaded: the server answered with the status ${status}.`);
    const hash = createHash('sha512');
    let received = 0;
    async function* check(chunks: AsyncIterable<Uint8Array>) {
      for await (const chunk of chunks) {
        const before = received;
        received += chunk.length;
        if (received > size) break;
        hash.update(chunk);
        const percent = (100 * received) / size;
        if (Math.floor(percent) > Math.floor((100 * before) / size)) onProgress(percent);
        yield chunk;
      }
      if (received !== size || hash.digest('hex') !== sha512)
        throw new Error('The downloaded file is not the published one, so it was deleted. Nothing was changed.');
    }
    await pipeline(body, check, createWriteStream(path), { signal }).catch((error) => {
      if (!(error instanceof TypeError)) throw error;
      throw new Error('The connection broke off during the download. Check for updates to try again.', { cause: error });
    });
  }

  private async request(name: string, signal: AbortSignal): Promise<Response> {
    const address = new URL(name, this.feed.url.replace(/\/*$/, '/'));
    try {
      return await fetch(address, { signal });
    } catch (error) {
      const reason = ((error as Error).cause ?? error) as Error;
      throw new Error(`The server of the updates, ${address.host}, cannot be reached: ${reason.message}`, { cause: error });
    }
  }
}

async function readRecord({ body }: Response): Promise<unknown> {
  let text = '';
  for await (const part of body!.pipeThrough(new TextDecoderStream())) {
    text += part;
    if (text.length > longestRecord) return null;
  }
  return JSON.parse(text);
}
