// Publishes the built application in the folder of its update feed. Run: node tools/release.mjs <private key> <feed> [folder of the build]
import { execFileSync } from 'node:child_process';
import { createHash, sign } from 'node:crypto';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { root } from './build.mjs';

const [, , keyFile, feed, folder = root] = process.argv;
const { productInfo } = await import(pathToFileURL(resolve(folder, 'dist-host', 'productInfo.mjs')));
const { version, releaseChannelName: channel, updateFeed } = productInfo;
if (channel === 'unknown' || !updateFeed) {
  console.error(
    'This build has no channel, or would never find a later release. Set the variables that the README names, and build again.',
  );
  process.exit(1);
}
const file = `quarrow-${version}.tar.gz`;
mkdirSync(feed, { recursive: true });
// `tar` runs in the build's folder, so that the archive holds `dist` and `dist-host` at its top.
// `resolve` is needed because a relative feed would otherwise be looked up there.
execFileSync('tar', ['-czf', resolve(feed, file), 'dist', 'dist-host'], { cwd: folder });

const archive = readFileSync(join(feed, file));
const size = archive.length;
const sha512 = createHash('sha512').update(archive).digest('hex');
const date = new Date().toISOString().slice(0, 10);
/**
 * The order of these values is part of the signed text, so whoever verifies it must build the same
 * array. The channel is signed too, though the JSON carries it just in its file name.
 */
const signed = Buffer.from(JSON.stringify([channel, version, date, file, size, sha512]));
const signature = sign(null, signed, readFileSync(keyFile)).toString('base64');
// Written last, when the archive that it names is complete.
writeFileSync(join(feed, `${channel}.json`), JSON.stringify({ version, date, file, size, sha512, signature }));
