import type { HostScripts } from '../../../contract/shell';
import { CodeLoader, type ModuleBody } from '../../../workbench/extension-loading/CodeLoader';
import { host } from '../host';

const scripts = host.get<HostScripts>('scripts');

/** The page runs no text as a script, only what the host serves. */
export class DesktopCodeLoader extends CodeLoader {
  protected override async compile(text: string): Promise<ModuleBody> {
    const address = await scripts.serve(`export default function (require, module, exports) {${text}\n}`);
    const { default: body } = await import(/* @vite-ignore */ address);
    return body;
  }
}
