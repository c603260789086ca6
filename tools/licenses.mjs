// Gathers the notices that have to come with every copy of the application: those of its packages, fonts and icons.
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const notices = /^(licen[cs]e|copying|notice|third-?party)/i;
const fonts = ['tools/fontLicenses.txt', 'app-kit/diagram-drawing/Arimo-LICENSE.txt'];
/** Packages for development that leave something in the application. */
const alsoShipped = ['node_modules/@phosphor-icons/core'];

/** All packages that the application may use: what the bundler reports leaves out what only workers use, and what comes as a file. */
export function gatherLicenses() {
  const read = (...path) => readFileSync(join(...path), 'utf8').trim();
  const { packages } = JSON.parse(read('node_modules/.package-lock.json'));
  const shipped = Object.entries(packages).filter(([path, { dev, link }]) => alsoShipped.includes(path) || !(dev || link));
  const [permission] = /^Permission is.*/ms.exec(read('node_modules/react/LICENSE'));

  /** Many share a text, which is said once. */
  const owners = new Map();
  for (const [path, { version, license }] of shipped.filter(([path]) => existsSync(path))) {
    const name = path.replace(/.*node_modules\//, '');
    const files = readdirSync(path, { withFileTypes: true }).filter((file) => file.isFile() && notices.test(file.name));
    const texts = files.map((file) => read(path, file.name).replaceAll('\r', ''));
    const text = texts.join('\n\n') || `Copyright (c) the authors of ${name.replace(/\/.*/, '')}\n\n${permission}`;
    owners.set(text, new Set([...(owners.get(text) ?? []), `${name} ${version}${license ? ` (${license})` : ''}`]));
  }
  const sections = [...owners].map(([text, names]) => `${[...names].join('\n')}\n\n${text}`);
  return [...fonts.map((file) => read(file)), ...sections].join(`\n\n${'-'.repeat(80)}\n\n`);
}
