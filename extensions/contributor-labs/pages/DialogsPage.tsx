/*
 * Presents the dialog samples with a short introduction and a button that requests three dialogs
 * in a row to show how they queue.
 */
import type { Halvek } from '../../../workbench/Halvek';
import { dialogExamples, firstQueuedDialog, linkDialog } from '../examples/dialogs';
import { Examples } from '../examples/Examples';
import { dialogKind } from '../examples/kinds';
import { Page, type PageProps } from './Page';

/**
 * Wraps each dialog in an object with a data property, the shape in which the examples are passed
 * on. Doing so at module level keeps the array the same across renders.
 */
const examples = dialogExamples.map((data) => ({ data }));

export function DialogsPage(props: PageProps) {
  return (
    <Page title="Dialogs">
      <p>Dialogs are for the moments in which the user has to pay attention and to act at once.</p>
      <p>For example: a password is needed, a decision has to be made or consent has to be given.</p>
      <p>They are modal: nothing else can be done until they are answered.</p>
      <hr />
      <div className="labs-page__heading">
        <h2>Examples</h2>
        <QueuedDialogsButton quarrow={props.quarrow} />
      </div>
      <Examples {...props} kind={dialogKind} examples={examples} />
    </Page>
  );
}

/** Each dialog shows when the one before it has been answered. */
function QueuedDialogsButton({ quarrow: { dialog } }: { quarrow: Halvek }) {
  // The requests go out at 0, 1000 and 2000 ms by timer, without waiting for earlier answers.
  const launch = () => {
    // Takes a function instead of a promise, so a dialog is requested when show runs. The result
    // is logged once that dialog's promise resolves, and void marks that nobody waits for it.
    const show = async (label: string, open: () => Promise<unknown>) => console.log(label, await open());
    void show('dialogResult1', () => dialog.open(firstQueuedDialog));
    setTimeout(() => void show('dialogResult2', () => dialog.showOpenFile()), 1000);
    setTimeout(() => void show('dialogResult3', () => dialog.open(linkDialog)), 2000);
  };
  return (
    <button type="button" className="btn btn-sm btn-secondary" onClick={launch}>
      Launch 3 dialogs a second apart
    </button>
  );
}
