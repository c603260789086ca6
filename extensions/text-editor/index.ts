import type { Halvek } from '../../workbench/Halvek';
import { TextDocumentModel } from './TextDocumentModel';
import { TextDocumentRenderer } from './TextDocumentRenderer';

/** Also files without an extension and dot files. Extensions with editors of their own are loaded earlier and so come first. */
const textFiles =
  /^file:.*([/\\][^./\\]+|[/\\]\.[^./\\]+|\.(bat|c|cfg|conf|cpp|cs|css|csv|env|go|h|html?|ini|java|jsx?|json|log|md|mjs|properties|ps1|py|rs|scss|sh|sql|svg|toml|tsv|tsx?|txt|xml|xsd|xslt?|ya?ml))$/i;

export function onLoad(halvek: Halvek): void {
  halvek.icons.registerIcons({ 'text/editor-tab/text': 'far fa-file-alt' });
  halvek.editors.registerDocumentType('text', {
    uriMatch: textFiles,
    rendererKey: 'TextDocumentRenderer',
    rendererConstructor: TextDocumentRenderer,
    modelKey: 'TextDocumentModel',
    modelConstructor: TextDocumentModel,
    icon: 'text/editor-tab/text',
  });
}
