/*
 * Draws a title bar for each thing that is wrong with an open text file, judged by the model's
 * read-only flag and its problems. A table holds all cases in the order in which they appear, and
 * several can show at once. Two of them carry a link that calls back into the model, to show the
 * differences or to take over the new filename.
 */
import './fileBanners.css';
import type { ReactNode } from 'react';
import type { TextFileModel } from '../../workbench/editors/TextFileModel';
import type { Halvek } from '../../workbench/Halvek';
import { useEventValue } from '../useEventValue';
import { EditorTitle, EditorTitleLeft } from './EditorFrame';
import { EditorTitleIcon, EditorTitleText } from './editorTitleItems';

const metadataEvents = ['EVENT_METADATA_UPDATED'] as const;

interface Props {
  quarrow: Halvek;
  model: TextFileModel;
}

/** Tells what became of the document's file while it was open. */
export function FileBanners({ quarrow, model }: Props) {
  // As text, the problems differ when something inside the same object has changed, and are equal
  // when an event left them as they were.
  useEventValue(model, metadataEvents, () => JSON.stringify(model.problems));
  const { errorOnReloadingFile, fileChangedFromOutside, fileRenamedFromOutside, removedFromFileSystem } = model.problems;
  // The first entry is only tested for being truthy, so it needn't be a boolean:
  // fileRenamedFromOutside is the new name itself, which the explanation then shows.
  const banners: [isShown: unknown, title: string, explanation: ReactNode][] = [
    [model.isReadOnly, 'This file is no UTF-8 text', 'It can be read here, but saving would damage it.'],
    [
      removedFromFileSystem,
      'Error: File does not exist',
      'The file was moved, deleted or renamed from outside Quarrow. You can bring the file to a working state by saving this editor.',
    ],
    [
      errorOnReloadingFile,
      'Error while reloading the file',
      'The file was changed from outside Quarrow. An attempt was made to reload the file, but the content could not be parsed. You can bring the file to a working state by saving this editor.',
    ],
    [
      fileChangedFromOutside,
      'File was changed',
      <>
        The file was changed from outside Quarrow. <Link onClick={() => void model.showDifferences(quarrow, false)} /> to view the diffs
        between your changes and the new data of the file.
      </>,
    ],
    [
      fileRenamedFromOutside,
      'File was renamed',
      fileRenamedFromOutside && (
        <>
          The file was renamed to <b>{fileRenamedFromOutside}</b> from outside Quarrow.{' '}
          <Link onClick={() => void model.renameCurrentFile(fileRenamedFromOutside, quarrow)} /> to update this document to the new filename
          or save this document to create a file with the current (<b>{model.getCurrentFilename()}</b>) filename.
        </>
      ),
    ],
  ];
  // For a file that was both changed and renamed this leaves two rows, the change first; with no
  // problem it is an empty array, which draws nothing. The titles serve as keys, so no two may be
  // the same.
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
 * The label is fixed, so the sentence around a link has to go on from it, as in "Click here to
 * view the diffs".
 */
const Link = ({ onClick }: { onClick(): void }) => (
  <button type="button" className="btn-link" onClick={onClick}>
    Click here
  </button>
);
