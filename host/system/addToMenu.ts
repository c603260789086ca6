import { execFileSync } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join } from 'node:path';
import { productInfo } from '../../base/ProductInfo';
import icon from '../../components/frame/product.svg?raw';
import { appProtocol } from '../getNames';
import { findBrowser } from '../shell/browser/findBrowser';
import { getDomains } from '../shell/getDomains';

// A program of its own: enters the application into the menu of a Linux desktop, and as the one that opens diagrams.

const name = productInfo.productNameWithReleaseChannel;
const mimeType = 'application/x-bpmn+xml';
const data = process.env.XDG_DATA_HOME || join(homedir(), '.local/share');
const entry = join(data, 'applications', `${appProtocol}.desktop`);
const main = join(import.meta.dirname, 'main.mjs');

try {
  if (process.platform !== 'linux') throw new Error('Only the desktops of Linux can be told so. Make a shortcut to this program instead.');
  findBrowser(); // who adds it now can still do something about it
  write(join(data, 'icons/hicolor/scalable/apps', `${appProtocol}.svg`), icon);
  write(
    join(data, 'mime/packages', `${appProtocol}.xml`),
    `<?xml version="1.0" encoding="UTF-8"?>
<mime-info xmlns="http://www.freedesktop.org/standards/shared-mime-info">
  <mime-type type="${mimeType}">
    <comment>BPMN diagram</comment>
    <sub-class-of type="application/xml"/>
    <glob pattern="*.bpmn"/>
  </mime-type>
</mime-info>
`,
  );
  // the option lets a second choice in the menu open another window: without any, it would do nothing
  write(
    entry,
    `[Desktop Entry]
Type=Application
Name=${name}
Comment=Draw, deploy and follow business processes
Exec=${[process.execPath, main].map(quote).join(' ')} --new-window=true %F
Icon=${appProtocol}
StartupWMClass=${getDomains(appProtocol).pages}
Categories=Office;Flowchart;
MimeType=${mimeType};
`,
  );
  refresh('update-mime-database', join(data, 'mime'));
  refresh('update-desktop-database', dirname(entry));
  refresh('xdg-mime', 'default', `${appProtocol}.desktop`, mimeType);
  console.log(`${name} stands in the menu now, and opens diagrams. To take it out again, delete ${entry}`);
} catch (error) {
  console.error((error as Error).message);
  process.exitCode = 1;
}

function write(path: string, text: string): void {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, text);
}

/** Not every desktop has all of these programs, or needs them. */
function refresh(program: string, ...args: string[]): void {
  try {
    execFileSync(program, args, { stdio: 'ignore' });
  } catch {}
}

/** For the command line of an entry, where "%" begins a placeholder, and each backslash is read twice. */
function quote(path: string): string {
  return `"${path
    .replace(/["`$\\]/g, '\\$&')
    .replaceAll('\\', '\\\\')
    .replaceAll('%', '%%')}"`;
}
