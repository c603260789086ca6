import type { Halvek } from '../../workbench/Halvek';

interface PdfDisplay {
  embed: HTMLEmbedElement;
  /** Of the file, when its tab was shown last. */
  version?: string | null;
}

/**
 * By the URI of the document. One lives on while its tab is covered, until another file is shown: it holds the page that is read, and what was
 * filled in.
 */
const displays = new Map<string, PdfDisplay>();

/** Also those of files that have another name by now. */
export function dropClosedDisplays({ editors }: Halvek): void {
  dropDisplays((uri) => !editors.getEditorDocumentByUri(uri));
}

/** Shows the file inside the container until the answered function is called. */
export function showPdfFile({ files }: Halvek, container: HTMLElement, uri: string, label: string): () => void {
  // the browser's search goes through all of them, the covered ones too
  dropDisplays((other, { embed }) => other !== uri && embed.parentElement === document.body);
  const path = uri.replace(/^file:\/\//, ''); // some URIs are one already
  const create = () => createEmbed(files.getAddress(path), label);
  const known = displays.get(uri);
  const display: PdfDisplay = known ?? { embed: create() };
  displays.set(uri, display);
  container.getBoundingClientRect(); // moved into an element without a place yet, it would stay empty
  if (known) container.moveBefore(display.embed, null);
  else container.append(display.embed);
  void files.getVersions([files.getUriForFilename(path)]).then(([version]) => {
    const { embed, version: shownVersion = version } = display;
    display.version = version;
    if (version === shownVersion) return;
    display.embed = create(); // another program has written the file
    embed.replaceWith(display.embed);
  });
  return () => {
    const { embed } = display;
    if (!embed.isConnected) return; // its tab was closed
    if (embed === document.activeElement) embed.blur(); // or keys would go to the covered file
    document.body.moveBefore(embed, null);
  };
}

function dropDisplays(isUseless: (uri: string, display: PdfDisplay) => boolean): void {
  for (const [uri, display] of displays) {
    if (!isUseless(uri, display)) continue;
    display.embed.remove();
    displays.delete(uri);
  }
}

function createEmbed(address: string, label: string): HTMLEmbedElement {
  const embed = document.createElement('embed');
  embed.className = 'pdf-embed';
  embed.ariaLabel = label;
  embed.name = crypto.randomUUID(); // the shell tells by it which file has the focus
  embed.type = 'application/pdf';
  embed.src = `${address}#navpanes=0`;
  return embed;
}
