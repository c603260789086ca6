/*
 * Lists buttons that each provoke an error by a different route, next to the code or command
 * behind it. A table of rows drives the page, and one more button covers a failing menu factory.
 */
import { Fragment, type MouseEvent } from 'react';
import type { Halvek } from '../../../workbench/Halvek';
import { MenuButton } from './MenuButton';
import { Page, type PageProps } from './Page';

/**
 * The sample is display text and is never run, so it has to be kept in step with provoke by hand.
 */
type Row = [label: string, sample: string, provoke: (halvek: Halvek, event: MouseEvent) => unknown];

const rows: Row[] = [
  [
    'Throw error in vanilla clickHandler',
    '() => { throw error; }',
    () => {
      throw new Error('error in vanilla clickHandler');
    },
  ],
  [
    'Throw error in setTimeout() in a vanilla clickHandler',
    '() => setTimeout(() => { throw error; }, 500)',
    () => {
      // The timer throws after the click handler has returned, so a try block around the handler
      // couldn't catch it.
      setTimeout(() => {
        throw new Error('error in setTimeout() in a vanilla clickHandler');
      }, 500);
    },
  ],
  runCommand('Throw error in Halvek command', 'contributorLabs.test.throwError'),
  runCommand('Throw error in a setTimeout() in a Halvek command', 'contributorLabs.test.throwErrorInSettimeout'),
  [
    'Throw error in async clickHandler',
    'async () => { throw error; }',
    async () => {
      throw new Error('error in vanilla clickHandler');
    },
  ],
  ['Throw error by posting to none existing URI', "async () => http.postJson('asdf', {})", ({ http }) => http.postJson('asdf', {})],
];

/**
 * Shows the command's name as the sample. The click handler for the command is fetched on each
 * click and receives the native event instead of React's wrapper.
 */
function runCommand(label: string, command: string): Row {
  return [label, command, ({ commands }, { nativeEvent }) => commands.getClickHandler()(command)(nativeEvent)];
}

/**
 * Labels double as React keys and must stay unique. The result of provoke is discarded with void,
 * so a rejected promise is not handled here, while a synchronous throw leaves the click handler
 * directly.
 */
export function ErrorsPage({ quarrow }: PageProps) {
  return (
    <Page title="Error examples">
      <p>Whenever an error happens, the user should be able to tell that something went wrong.</p>
      <p>The buttons below can help Halvek devs test this behaviour by provoking all kinds of technically different errors.</p>
      <div className="labs-errors">
        {rows.map(([label, sample, provoke]) => (
          <Fragment key={label}>
            <button type="button" className="btn btn-danger" onClick={(event) => void provoke(quarrow, event)}>
              {label}
            </button>
            <pre>{sample}</pre>
          </Fragment>
        ))}
        <MenuButton menuId="contributor-labs/error_example" label="Throw error while building context menu" className="btn btn-danger" />
        <pre>Throws an error in its menu factory function.</pre>
      </div>
    </Page>
  );
}
