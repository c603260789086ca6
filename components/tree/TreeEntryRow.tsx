/*
 * Draws one row of a tree and turns its mouse events into calls of the owner's handlers, each with
 * the row's entry. What shows comes from that entry: its flags become class names, and its icons,
 * label, sublabel and badges become the content. The slot in front of the label either takes a
 * click for itself or lets it bubble to the row, depending on `entries`. Nested entries are not
 * drawn here; the row knows its level only from `depth`.
 */
import { type CSSProperties, type MouseEvent, memo, useRef } from 'react';
import type { IconComponent } from '../../workbench/icons/IconMediator';
import type { TreeBadge, TreeEntry } from '../../workbench/tree/TreeEntry';
import { markPhrase } from '../markText';
import { isInOpenMenu } from '../menus/openMenu';
import { resolveTreeColor } from './resolveTreeColor';
import { useFileDragAndDrop } from './useFileDragAndDrop';

/**
 * Without `actionIconClick` a click on the action icon counts as one on the row; without
 * `dragAndDropItem` the row takes no part in dragging.
 */
export interface TreeRowHandlers {
  click(entry: TreeEntry, event: MouseEvent): void;
  doubleClick(entry: TreeEntry, event: MouseEvent): void;
  contextMenu(entry: TreeEntry, event: MouseEvent): void;
  actionIconClick?(entry: TreeEntry, event: MouseEvent): void;
  dragAndDropItem?(dragged: TreeEntry, target: TreeEntry): void;
}

/**
 * Only `entry` and `depth` are compared when the parent draws again, so a new `id` or `Icon` alone
 * doesn't reach the page, nor does an entry that was changed in place.
 */
interface Props {
  id: string;
  entry: TreeEntry;
  depth: number;
  Icon: IconComponent;
  handlers: TreeRowHandlers;
}

/** An entry that stays the same object is not drawn again: `handlers` has to do the same whenever it was made. */
export const TreeEntryRow = memo(
  function TreeEntryRow({ id, entry, depth, Icon, handlers }: Props) {
    const { label, sublabel, labelIcon, badges, styles = {}, selected, expanded, metadata } = entry;
    const row = useRef<HTMLDivElement>(null);
    const { isDragged, isOver } = useFileDragAndDrop(row, entry, handlers.dragAndDropItem);
    // A selected entry of type "file" at depth 2 gets `treeview__entry--file`,
    // `treeview__entry--depth-2` and `treeview__entry--selected`; a flag that is undefined counts
    // as false.
    const modifiers = {
      [entry.type]: true,
      [`depth-${depth}`]: true,
      selected,
      temporary: metadata?.isTemporary === true,
      dragging: isDragged,
      over: isOver,
    };
    const classNames = Object.entries(modifiers).flatMap(([name, holds]) => (holds ? [`treeview__entry--${name}`] : []));

    // Events that fail this test are not stopped, so elements above the row still get them.
    const isClick = ({ button, target }: MouseEvent) => button === 0 && !isInOpenMenu(target);
    const onClick = (event: MouseEvent) => {
      // A double click arrives as click (detail 1), click (detail 2) and dblclick, so `click` runs
      // once before `doubleClick`.
      if (!isClick(event) || event.detail > 1) return; // the second click of a double click
      event.stopPropagation();
      handlers.click(entry, event);
    };
    const onDoubleClick = (event: MouseEvent) => {
      if (!isClick(event)) return;
      event.stopPropagation();
      handlers.doubleClick(entry, event);
    };
    // `depth` counts from 0 and `aria-level` from 1. An entry without `entries` has no
    // `aria-expanded` at all, while an empty list still gives "false". Of the label icon's id only
    // the first "{closed:open}" is replaced.
    return (
      // biome-ignore lint/a11y/useKeyWithClickEvents: the tree has the focus and takes the keys
      // biome-ignore lint/a11y/useFocusableInteractive: as above
      <div
        ref={row}
        id={id}
        className={['treeview__entry', ...classNames].join(' ')}
        style={{ '--depth': depth } as CSSProperties}
        role="treeitem"
        data-path-id={entry.pathId}
        aria-level={depth + 1}
        aria-selected={selected ?? false}
        aria-expanded={entry.entries && (expanded ?? false)}
        title={[entry.labelTooltip, entry.actionTooltip].filter(Boolean).join(' • ') || undefined}
        onClick={onClick}
        onDoubleClick={onDoubleClick}
        onContextMenu={(event) => handlers.contextMenu(entry, event)}
      >
        <ActionSlot entry={entry} Icon={Icon} onClick={handlers.actionIconClick} />
        {labelIcon && (
          <span className="treeview__icon">
            <Icon id={labelIcon.replace('{closed:open}', expanded ? 'open' : 'closed')} />
          </span>
        )}{' '}
        <span
          className="treeview__label-container"
          style={{
            color: resolveTreeColor(styles.labelColor),
            flexShrink: styles.shrinking === undefined ? undefined : Number(styles.shrinking),
          }}
        >
          <span className="treeview__label">{markPhrase(label, entry.labelHighlight, 'treeview__highlight')}</span>
        </span>{' '}
        {sublabel && (
          <span className="treeview__sublabel" style={{ color: resolveTreeColor(styles.subLabelColor) }}>
            {markPhrase(sublabel, entry.sublabelHighlight, 'treeview__highlight')}
          </span>
        )}
        {badges && (
          <span className="treeview__badges" style={{ color: resolveTreeColor(styles.badgeColor) }}>
            {badges.map((badge, index) => (
              <span key={index}>
                <span className="treeview__badge">
                  <Badge badge={badge} Icon={Icon} />
                </span>
                {index < badges.length - 1 && <span className="treeview__badge-separator">, </span>}
              </span>
            ))}
          </span>
        )}
      </div>
    );
  },
  (previous, next) => previous.entry === next.entry && previous.depth === next.depth,
);

/**
 * An entry with `entries`, even an empty list, shows a twistie and gets no click handler here, so
 * the click reaches the row.
 */
function ActionSlot({ entry, Icon, onClick }: { entry: TreeEntry; Icon: IconComponent; onClick: TreeRowHandlers['actionIconClick'] }) {
  const { entries, expanded, actionIcon, actionIconOnHover, actionInput } = entry;
  // Stopping the event keeps the row's own `onClick` from running for the same click.
  const act = (event: MouseEvent) => {
    if (event.button !== 0) return;
    event.stopPropagation();
    onClick?.(entry, event);
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: a shortcut for the pointer
    <span className="treeview__action-or-twistie" onClick={onClick && !entries ? act : undefined}>
      {entries && <Icon id={expanded ? 'std/tree/twistie-open' : 'std/tree/twistie-closed'} />}
      {actionInput === 'checkbox' && <input type="checkbox" tabIndex={-1} />}
      {actionIcon && actionInput !== 'checkbox' && (
        <span className="treeview__action-icon">
          <Icon id={actionIcon} />
        </span>
      )}
      {actionIconOnHover && (
        <span className="treeview__action-icon-hover">
          <Icon id={actionIconOnHover} />
        </span>
      )}
    </span>
  );
}

/**
 * A number is returned as it is, so 0 is drawn as "0"; a badge of another type leaves its place
 * empty.
 */
function Badge({ badge, Icon }: { badge: TreeBadge; Icon: IconComponent }) {
  if (badge.type === 'character') return badge.character;
  if (badge.type === 'number') return badge.number;
  return badge.type === 'icon' ? <Icon id={badge.icon} /> : null;
}
