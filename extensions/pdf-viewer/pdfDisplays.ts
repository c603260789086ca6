import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';

interface PdfDisplay {
  embed: HTMLEmbedElement;
  /** Of the file when its tab was shown last. */
  hash?: string | null;
}

/** One lives on while its tab is covered, until another file is shown: it holds the page that is read, and what was filled in. */
const displays = new Map<EditorDocument, PdfDisplay>();

export function dropClosedDisplays({ editors }: Halvek): void {
  const open = editors.getOpenEditorDocuments();
  dropDisplays((editorDocument) => !open.includes(editorDocument));
}

/** Shows the file inside the container until the answered function is called. */
export function showPdfFile({ files }: Halvek, container: HTMLElement, editorDocument: EditorDocument): () => void {
  // the browser's search goes through all of them, the covered ones too
  dropDisplays((other, { embed }) => other !== editorDocument && embed.parentElement === document.body);
  const path = editorDocument.uri.replace(/^file:\/\//, ''); // some URIs are one already
  const create = () => createEmbed(files.getAddress(path), editorDocument.label);
  const known = displays.get(editorDocument);
  const display: PdfDisplay = known ?? { embed: create() };
  displays.set(editorDocument, display);
  container.getBoundingClientRect(); // moved into an element without a place yet, it would stay empty
  if (known) container.moveBefore(display.embed, null);
  else container.append(display.embed);
  const reading = files.getHash(files.getUriForFilename(path)).catch(() => null);
  void reading.then((hash) => {
    const { embed, hash: shownHash = hash } = display;
    if (shownHash && !hash) return; // the file is gone, and this may be all that is left of it
    display.hash = hash;
    if (hash === shownHash) return;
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

function dropDisplays(isUseless: (editorDocument: EditorDocument, display: PdfDisplay) => boolean): void {
  for (const [editorDocument, display] of displays) {
    if (!isUseless(editorDocument, display)) continue;
    display.embed.remove();
    displays.delete(editorDocument);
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
