import { getPathOfAddress } from '../../workbench/files/getPathOfAddress';
import type { Halvek } from '../../workbench/Halvek';

/** Follows a link as it is written: out of the window, or to a file, whose place is told from that of the document. */
export function openLink({ commands, files }: Halvek, documentUri: string, link: string): void {
  if (link.startsWith('#')) return; // within the document
  if (/^(?!file:)([a-z][a-z\d+.-]+:|\/\/)/i.test(link)) return void commands.executeCommand('std.editor.openUrlInBrowser', [link]);
  const place = files.isLocalFilename(documentUri) ? files.getAddress(files.getLocalFilenameForUri(documentUri)) : undefined;
  const address = URL.parse(link.replace(/^(?=[a-z]:)/i, '/'), place);
  if (!address) throw new Error(`The link leads to a file beside this document, which lies in no folder: ${link}`);
  commands.executeCommand('std.editor.focusOrOpenDocument', [files.getUriForFilename(getPathOfAddress(address))]);
}
