/*
 * Draws one notification with an icon for its type, its text, its source and a button for each
 * action. The text is first laid out in full and measured; if it is too tall, a shortened version
 * takes its place until the user expands it. Expansion and the result of the measurement are the
 * only state kept here. Closing and choosing an action both go out through `responseCallback`, and
 * the owner has to remove the notification, because nothing here hides it.
 */
import './notifications.css';
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import type { IconComponent } from '../../workbench/icons/IconMediator';
import type { NotificationAction, NotificationOptions, NotificationResponse } from '../../workbench/notifications/NotificationManager';
import { getActionLabel } from '../getActionLabel';

interface Props {
  options: NotificationOptions;
  /** Gets "close", or the chosen action. */
  responseCallback(response: NotificationResponse): void;
  iconComponent: IconComponent;
  className?: string;
}

/**
 * Indexed by the notification's `type`, which also ends the class name of the icon's box, so a new
 * type needs an entry here and a style.
 */
const typeIcons = { info: 'fad fa-info-circle', warning: 'fad fa-exclamation-triangle', error: 'fad fa-engine-warning' };

export function NotificationRenderer({ options, responseCallback, iconComponent: Icon, className }: Props) {
  // These defaults replace undefined only. A null `actions` would get past them and fail at `map`.
  const { type = 'info', content, source, actions = [] } = options;
  const [isExpanded, setExpanded] = useState(false);
  const [isOverflowing, setOverflowing] = useState(false);
  const text = useRef<HTMLDivElement>(null);
  // Runs once, after the first layout and before the browser paints, so the switch to the short
  // text doesn't flicker. `isOverflowing` is still false then, so the full text is what gets
  // measured: 90 pixels of text in a box of 54 gives true. Measuring again after shortening could
  // find that the text fits and undo the result.
  useLayoutEffect(() => setOverflowing(text.current!.scrollHeight > text.current!.offsetHeight), []);
  // Shared by the icon and the text. Only an existing, non-empty selection blocks it: without a
  // selection object the comparison is `undefined !== false`, which still toggles. The More button
  // sets the state directly, so selected text doesn't block it.
  const toggle = () => {
    if (getSelection()?.isCollapsed !== false) setExpanded(!isExpanded); // a drag over the text selects it
  };
  return (
    <div className={className ? `notification__outer ${className}` : 'notification__outer'} role="document" tabIndex={-1}>
      <div className="notification">
        <div className="notification__inner">
          <div className="notification__body">
            {/* biome-ignore lint/a11y/useKeyWithClickEvents: the button does the same */}
            <div className={`notification__type-icon notification__type-icon--${type}`} onClick={toggle}>
              <Icon id={typeIcons[type]} />
            </div>
            {/* biome-ignore lint/a11y/useKeyWithClickEvents: the button does the same */}
            <div className={`notification__content${isExpanded ? ' notification__content--expanded' : ''}`} onClick={toggle}>
              <div ref={text}>{(isOverflowing && !isExpanded ? summarize(content) : content) as ReactNode}</div>
            </div>
            {isOverflowing && (
              <button
                type="button"
                className="notification__option"
                title={isExpanded ? 'Less' : 'More'}
                aria-expanded={isExpanded}
                onClick={() => setExpanded(!isExpanded)}
              >
                <Icon id={isExpanded ? 'fal fa-chevron-down' : 'fal fa-chevron-up'} />
              </button>
            )}
            <button type="button" className="notification__option" title="Close" onClick={() => responseCallback('close')}>
              <Icon id="std/notification/closed" />
            </button>
          </div>
          <div className="notification__footer">
            <div className="notification__info" title={source}>{`Source: ${source}`}</div>
            <div className="notification__actions">
              {actions.map((action) => (
                <button key={action.action} type="button" className={getButtonClass(action)} onClick={() => responseCallback(action)}>
                  {getActionLabel(action.label, action.action)}
                </button>
              ))}
            </div>
          </div>
        </div>
      </div>
    </div>
  );
}

/** What fits into three lines of an error: neither what every one begins with, nor empty lines, nor the folders of a file at the end of one. */
function summarize(content: NotificationOptions['content']): NotificationOptions['content'] {
  // Content that is not a string can't be shortened by patterns and is shown as it is.
  if (typeof content !== 'string') return content;
  // "Error: Cannot open /home/me/a.txt" becomes "Cannot open …/a.txt". The prefix goes only at the
  // very start, while paths are shortened on each line. The lookahead demands that no separator
  // follows on the line, so the file name survives.
  return content
    .replace(/^Error: /, '')
    .replace(/\n\s*\n/g, '\n')
    .replace(/(^|\s)(file:\/\/|[A-Za-z]:\\|\/)[^\n:]*[/\\](?=[^/\\\n]+$)/gm, '$1…/');
}

function getButtonClass({ default: isDefault, cancel }: NotificationAction): string {
  // `default` wins if both flags are set. A cancel action gets neither rank class, and an action
  // without flags is secondary.
  const rank = isDefault ? ' notification-btn--primary' : cancel ? '' : ' notification-btn--secondary';
  return `btn btn-sm notification-btn${rank}`;
}
