/*
 * Defines how dialogs, notifications, quick jumps, trees and markup are drawn as live examples.
 * The first three can also be launched in the workbench, with the same data the preview shows. For
 * dialogs and notifications, the preview and the launched one report their answer through the same
 * function, which opens a notification.
 */
import { type MouseEvent, useLayoutEffect, useRef } from 'react';
import { DialogRenderer } from '../../../components/dialogs/DialogRenderer';
import { NotificationRenderer } from '../../../components/notifications/NotificationRenderer';
import { QuickJumpRenderer } from '../../../components/quick-jump/QuickJumpRenderer';
import { Tree } from '../../../components/tree/Tree';
import { WorkbenchContextProvider } from '../../../components/WorkbenchContextProvider';
import type { DialogOptions, DialogResult } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import {
  NotificationManager,
  type NotificationOptions,
  type NotificationResponse,
} from '../../../workbench/notifications/NotificationManager';
import type { QuickJumpOptions } from '../../../workbench/views/QuickJumpView';
import type { ExampleKind } from './Examples';
import type { TreeExampleData } from './trees';

export const dialogKind: ExampleKind<DialogOptions> = {
  idPrefix: 'dialog-example-',
  language: 'json',
  // A changed text gives another key, so React mounts a new renderer and whatever was entered in
  // the preview's fields is lost. The options are normalized here because the renderer is used
  // directly, without `dialog.open`.
  Live: ({ quarrow, data }) => (
    <WorkbenchContextProvider value={quarrow}>
      <DialogRenderer
        key={JSON.stringify(data)} // some fields look at their options only once
        options={quarrow.dialog.normalizeDialogOptions(data)}
        iconComponent={quarrow.icons.getComponent()}
        noFocus
        responseCallback={(result) => showDialogResult(quarrow, result)}
      />
    </WorkbenchContextProvider>
  ),
  launch: {
    label: 'Launch this dialog',
    // Reports once the opened dialog has delivered its result; the button does not wait for the
    // promise.
    run: async (halvek, data) => showDialogResult(halvek, await halvek.dialog.open(data)),
  },
};

export const notificationKind: ExampleKind<NotificationOptions> = {
  idPrefix: 'notification-example-',
  language: 'json',
  // As with dialogs, the preview normalizes the options itself, while launching hands the data
  // over as they are.
  Live: ({ quarrow, data }) => (
    <NotificationRenderer
      key={JSON.stringify(data)} // measures its text only once
      options={NotificationManager.normalizeNotificationOptions(data)}
      iconComponent={quarrow.icons.getComponent()}
      responseCallback={(response) => showNotificationResponse(quarrow, response)}
    />
  ),
  launch: {
    label: 'Launch this notification',
    // The answer arrives through a callback here, not through a promise as with dialogs.
    run: (halvek, data) => halvek.notifications.open(data, (response) => showNotificationResponse(halvek, response)),
  },
};

/**
 * Stands in for the handlers of the quick jump preview, so typing or choosing an entry there has
 * no effect.
 */
const doNothing = () => {};

export const quickJumpKind: ExampleKind<QuickJumpOptions> = {
  idPrefix: 'quick-jump-example-',
  language: 'json',
  // Draws only the prompt and the entries. Other options in the data take effect only on
  // launching, which passes the whole object.
  Live: ({ quarrow, data: { prompt, entries } }) => (
    <QuickJumpRenderer
      prompt={prompt}
      entries={entries}
      iconComponent={quarrow.icons.getComponent()}
      setQuery={doNothing}
      onBlur={doNothing}
      openEntryAndClose={doNothing}
    />
  ),
  launch: { label: 'Launch this QuickJump', run: ({ quickJump }, data) => quickJump.show(data) },
};

export const treeKind: ExampleKind<TreeExampleData> = {
  idPrefix: 'treeview-example-',
  language: 'json',
  Heading: 'h4',
  // The example's id doubles as the mediator id, which keeps several trees on one page apart.
  Live: ({ quarrow, id, data }) => (
    <Tree quarrow={quarrow} viewMediatorId={id} label="Example" entries={data.entries} iconComponent={quarrow.icons.getComponent()} />
  ),
};

export const markupKind: ExampleKind<string> = {
  idPrefix: 'property-panel-example-',
  language: 'html',
  Heading: 'h2',
  Live: MarkupPreview,
};

/** The contributor's own markup needs the window's classes. */
const sanitizer = new Sanitizer({});

/** Takes the markup of a component too. */
function MarkupPreview({ data }: { data: string }) {
  // React renders this div without children, so it does not interfere with the content set below.
  const preview = useRef<HTMLDivElement>(null);
  // Runs before the browser paints, and again only when the text changes. `className="btn"`
  // becomes `class="btn"`, in any letter case and wherever it occurs, even in visible text. The
  // ref is already set when a layout effect runs, so the assertion holds.
  useLayoutEffect(() => preview.current!.setHTML(data.replaceAll(/className=/gi, 'class='), { sanitizer }), [data]);
  const ignoreLink = (event: MouseEvent) => {
    // The click may land on an element inside a link, such as an icon, so the ancestors are
    // searched too.
    if ((event.target as Element).closest('a')) event.preventDefault();
  };
  // links and forms would lead the window elsewhere
  // biome-ignore lint/a11y/useKeyWithClickEvents: Enter on a link is a click too
  return <div ref={preview} className="labs-markup" onClick={ignoreLink} onSubmit={(event) => event.preventDefault()} />;
}

/**
 * The defaults fill in what a result leaves out: an empty one reads 'Dialog response was "none",
 * formData was {}.'
 */
function showDialogResult({ notifications }: Halvek, { response = 'none', formData = {} }: DialogResult): void {
  const content = `Dialog response was "${response}", formData was ${JSON.stringify(formData)}.`;
  notifications.open({ content, source: 'contributor-labs' });
}

function showNotificationResponse({ notifications }: Halvek, response: NotificationResponse): void {
  // A response is either the string "close" or an object with an action: { action: 'retry' } is
  // reported as "retry".
  const content = `Notification response was "${response === 'close' ? response : response.action}".`;
  notifications.open({ content, source: 'contributor-labs' });
}
