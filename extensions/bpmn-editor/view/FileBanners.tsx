/*
 * Builds the warnings above the diagram from a table in which each row pairs a metadata value with
 * a title and an explanation. Rows with a truthy value are shown in the order of the table, so
 * several can stand below each other. The links in the texts act through a command or through the
 * model.
 */
import type { ReactNode } from 'react';
import { EditorTitle, EditorTitleLeft } from '../../../components/frame/EditorFrame';
import { EditorTitleIcon, EditorTitleText } from '../../../components/frame/editorTitleItems';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { compareCommands } from './DiagramToolbar';

/** Tells what became of the document's file while it was open. */
export function FileBanners({ quarrow, editorDocument, model }: EditorRendererProps & { model: BpmnDocumentModel }) {
  // Three of these are only tested. `fileRenamedFromOutside` is also the new filename, which the
  // text shows and the link hands to the model.
  const { errorOnReloadingFile, fileChangedFromOutside, fileRenamedFromOutside, removedFromFileSystem } = editorDocument.metadata;
  const compare = () => quarrow.commands.executeCommand(compareCommands.currentToSaved, [editorDocument]);
  // All explanations are built on each render, even those that stay hidden. Without a renaming the
  // last one holds the word "undefined", which the filter below keeps off the screen.
  const banners: [isShown: unknown, title: string, explanation: ReactNode][] = [
    [
      removedFromFileSystem,
      'Error: File does not exist',
      'The file was moved, deleted or renamed from outside Quarrow. You can bring the file to a working state by saving this editor.',
    ],
    [
      errorOnReloadingFile,
      'Error while reloading the file',
      'The file was changed from outside Quarrow. An attempt was made to reload the file, but the XML could not be parsed. You can bring the file to a working state by saving this editor.',
    ],
    [
      fileChangedFromOutside,
      'File was changed',
      <>
        The file was changed from outside Quarrow.{' '}
        {quarrow.commands.isRegistered(compareCommands.currentToSaved) && (
          <>
            <Link onClick={compare} /> to view the diffs between your changes and the new data of the file.
          </>
        )}
      </>,
    ],
    [
      fileRenamedFromOutside,
      'File was renamed',
      <>
        The file was renamed to <b>{String(fileRenamedFromOutside)}</b> from outside Quarrow.{' '}
        <Link onClick={() => model.renameCurrentFile(String(fileRenamedFromOutside))} /> to update this document to the new filename or save
        this document to create a file with the current (<b>{editorDocument.label}</b>) filename.
      </>,
    ],
  ];
  // The title is the key of its banner, so two rows must not share one.
  return banners
    .filter(([isShown]) => isShown)
    .map(([, title, explanation]) => (
      <EditorTitle key={title}>
        <EditorTitleLeft>
          <EditorTitleIcon quarrow={quarrow} icon="far fa-exclamation-triangle" />
          <EditorTitleText label={title} sublabel={<span className="file-banner__explanation">{explanation}</span>} />
        </EditorTitleLeft>
      </EditorTitle>
    ));
}

/**
 * The wording is fixed, so the sentence around it has to go on from "Click here". The explicit
 * type keeps it from submitting a surrounding form.
 */
const Link = ({ onClick }: { onClick(): void }) => (
  <button type="button" className="btn-link" onClick={onClick}>
    Click here
  </button>
);
