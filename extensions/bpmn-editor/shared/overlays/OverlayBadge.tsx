/*
 * Draws icons and text as one badge, and hands a click on together with the element's id, so that
 * one handler can serve many elements.
 */
import type { MouseEvent } from 'react';
import { Icon } from '../../../../components/frame/Icon';

interface Props {
  elementId: string;
  className: string;
  tooltip: string;
  /**
   * They are the React keys as well, so a badge must not name one twice.
   */
  icons?: string[];
  text?: string;
  onClick?(elementId: string, event: MouseEvent): void;
}

/** A sign at an element, and a button where it does something. */
export function OverlayBadge({ elementId, className, tooltip, icons = [], text, onClick }: Props) {
  const Tag = onClick ? 'button' : 'span';
  return (
    <Tag className={className} title={tooltip} onClick={onClick && ((event: MouseEvent) => onClick(elementId, event))}>
      {icons.map((icon) => (
        <Icon key={icon} id={icon} />
      ))}
      {text}
    </Tag>
  );
}
