/*
 * Lists the notifications of the window in a table that can be filtered and whose longer messages
 * unfold. The filter input beside the title stores its text in the options of the pane's tab, and
 * the content reads it from there through `createFilter`. The records stay with the notification
 * manager and are read anew at each render; the pane itself remembers only which rows are
 * unfolded.
 */
import './inspectors.css';
import { Fragment, type ReactNode, useState } from 'react';
import { useEvent } from '../../../components/useEvent';
import type { NotificationRecord } from '../../../workbench/notifications/NotificationManager';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import { createInspector } from './createInspector';
import { createFilter, FilterInput } from './FilterInput';

export const paneProvider = createInspector({
  title: 'Notifications',
  PaneContent: NotificationInspector_PaneContent,
  PaneTabOptions: FilterInput,
});

/** All that were ever opened in this window. */
function NotificationInspector_PaneContent(props: PaneProps) {
  const { quarrow } = props;
  const Icon = quarrow.icons.getComponent();
  // Ids and not positions, so that a row stays unfolded when the filter or a new notification
  // shifts the others.
  const [expandedIds, setExpandedIds] = useState<string[]>([]);
  // The list below is read during render and isn't state, so the pane has to hear of new
  // notifications through this event.
  useEvent(quarrow.notifications, 'EVENT_OPEN_NOTIFICATION');
  const matches = createFilter(props);
  // The row handles the click, and that of the button inside bubbles up to it; a second handler on
  // the button would toggle twice and change nothing.
  const toggle = (id: string) => setExpandedIds((ids) => (ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]));
  return (
    <div className="pane__content pane__content--table">
      <table className="table control-table">
        <thead>
          <tr>
            <th>Time</th>
            <th>Type</th>
            <th aria-label="Details" />
            <th className="control-table__message">Message</th>
            <th>Source</th>
          </tr>
        </thead>
        <tbody>
          {quarrow.notifications
            .getAllNotifications()
            .filter((notification) => matches(getText(notification)))
            .map((notification) => {
              const { id, createdAt, options } = notification;
              const text = getText(notification);
              // A line break counts only with text behind it: "Saved\n" stays a plain row,
              // "Failed\nat step 2" can be unfolded.
              const hasMoreLines = /\n./.test(text);
              // A remembered id alone isn't enough: without further lines there is nothing to
              // unfold.
              const isExpanded = hasMoreLines && expandedIds.includes(id);
              return (
                <Fragment key={id}>
                  <tr
                    className={hasMoreLines ? 'control-table__expandable-row' : undefined}
                    onClick={hasMoreLines ? () => toggle(id) : undefined}
                  >
                    <td>{createdAt.toLocaleTimeString('en-GB')}</td>
                    <td>{options.type}</td>
                    <td>
                      {hasMoreLines && (
                        <button type="button" aria-label="Whole message" aria-expanded={isExpanded}>
                          <Icon id={isExpanded ? 'mdi mdi-chevron-down' : 'mdi mdi-chevron-right'} />
                        </button>
                      )}
                    </td>
                    <td className="control-table__message">{text ? text.split('\n', 1)[0] : (options.content as ReactNode)}</td>
                    <td>{options.source}</td>
                  </tr>
                  {isExpanded && (
                    <tr className="control-table__expanded-row">
                      <td colSpan={3} />
                      <td>
                        <pre>{text}</pre>
                      </td>
                      <td />
                    </tr>
                  )}
                </Fragment>
              );
            })}
        </tbody>
      </table>
    </div>
  );
}

/** Empty for an element of the views. */
function getText({ options: { content } }: NotificationRecord): string {
  // Elements can't be searched, so they pass an empty filter, as every text includes "", but
  // vanish as soon as something is typed. The message column shows the element itself when this is
  // empty.
  return typeof content === 'string' ? content : '';
}
