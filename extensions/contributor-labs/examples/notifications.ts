/*
 * Provides sample notifications and a function that opens one of them at random. The samples range
 * from plain text to several lines and action buttons, and the user's response ends up in the
 * console.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { NotificationOptions } from '../../../workbench/notifications/NotificationManager';

export const notificationExamples: NotificationOptions[] = [
  { type: 'error', content: 'Unknown Error: Something happend!' },
  {
    type: 'warning',
    content: [
      'Warning: Failed prop type: The prop `entries` is marked as required in `OrderList`, but its value is `undefined`. The list is drawn empty.',
      '    in OrderList (created by OrderPane)',
      '    in OrderPane (created by PaneArea)',
      '    in PaneArea (created by WorkbenchLayout)',
    ].join('\n'),
  },
  {
    type: 'error',
    content: 'The editor has crashed.',
    actions: [{ action: 'submit', label: 'Submit bug report', default: true }],
  },
  {
    type: 'info',
    content: 'An update is available!',
    actions: [
      { action: 'cancel', label: 'Skip release', cancel: true },
      { action: 'submit', label: 'Install new version', default: true },
    ],
  },
];

export function openRandomNotification({ notifications }: Halvek): void {
  // Math.random() stays below 1, so with four samples a draw of 0.6 gives 2.4 and index 2, and the
  // index never passes 3. The non-null assertion holds as long as the array isn't empty.
  const options = notificationExamples[Math.floor(Math.random() * notificationExamples.length)]!;
  notifications.open(options, (response) => console.log('Notification response was', response));
}
