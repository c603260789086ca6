/*
 * Renders a help text as a Markdown page. Until the hook delivers a model nothing is drawn, and an
 * error takes the place of the page.
 */
import './helpPage.css';
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../components/frame/EditorLoadingError';
import { Markdown } from '../../components/Markdown';
import { useEditorDocumentModel } from '../../components/useEditorDocumentModel';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { HelpTextDocumentModel } from './HelpTextDocumentModel';

export function HelpPage({ quarrow, editorDocument }: EditorRendererProps) {
  const model = useEditorDocumentModel(quarrow, editorDocument, HelpTextDocumentModel);
  if (!model) return null;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  /** Leads to another help text or out of the window, and never to a command. */
  const openLink = (address: string) => {
    // A help address ending in bpmn/properties/basic gives that part as id and goes to help.open.
    // For other addresses the match is null, id stays undefined, and the whole address goes to the
    // browser.
    const [, id] = /^help:\/\/(.+)/.exec(address) ?? [];
    quarrow.commands.executeCommand(id ? 'help.open' : 'std.editor.openUrlInBrowser', [id ?? address]);
  };
  return (
    <EditorFrame>
      <EditorContent>
        <Markdown className="help-page" text={model.getMarkdown()} openLink={openLink} />
      </EditorContent>
    </EditorFrame>
  );
}
