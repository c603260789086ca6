/*
 * Registers the markdown editor with the workbench: its icon, the document type for `.md` and
 * `.mdx` in any letter case, and the files a solution includes by default.
 */
import type { Halvek } from '../../workbench/Halvek';
import { EditorDocumentMarkdownEditorModel } from './EditorDocumentMarkdownEditorModel';
import { MarkdownInspector } from './MarkdownInspector';
import { MarkdownRenderer } from './MarkdownRenderer';

/**
 * Shared by the icon's registration and the document type, which must name the same key.
 */
const icon = 'editor-document-markdown-example/editor-tab/default';

export function onLoad(halvek: Halvek): void {
  halvek.icons.registerIcons({ [icon]: 'fab fa-markdown markdown__editor--tab-icon' });
  halvek.editors.registerDocumentType('editor-document-markdown-editor', {
    uriMatch: /\.mdx?$/i,
    rendererKey: 'EditorDocumentMarkdownEditorRenderer',
    rendererConstructor: MarkdownRenderer,
    modelKey: 'EditorDocumentMarkdownEditorModel',
    modelConstructor: EditorDocumentMarkdownEditorModel,
    icon,
    inspectorKey: 'EditorDocumentMarkdownEditorInspector',
    inspectorConstructor: MarkdownInspector,
  });
  halvek.solution.registerDefaultIncludedFiles(['**/*.md', '**/*.mdx']);
}
