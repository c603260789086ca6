/*
 * Builds descriptors for the badges in the row below a diagram element. `createActionLink` goes
 * through `createBelowItem` and adds the command; `drawnBy` takes a finished item and swaps its
 * component. Whether the engine is online is read while building, so a link made offline has no
 * click handler and stays disabled until the overlays are built again.
 */
import type { ComponentProps, FunctionComponent } from 'react';
import { OverlayPosition, type PositionedOverlay } from '../../bpmn-editor/shared/overlays/BpmnElementOverlayDescriptor';
import { OverlayBadge } from '../../bpmn-editor/shared/overlays/OverlayBadge';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';

type Badge = ComponentProps<typeof OverlayBadge>;

/** A sign or button in the row below an element. */
export function createBelowItem({ className = '', ...badge }: Omit<Badge, 'className'> & { className?: string }): PositionedOverlay {
  // The base class comes first and stays whatever the caller passes. `elementId` is needed twice,
  // by the descriptor and by the badge in its props.
  const overlayProps: Badge = { ...badge, className: `bpmn-element-overlay__below-item ${className}` };
  return { type: 'positioned', elementId: badge.elementId, position: OverlayPosition.below, overlayElement: OverlayBadge, overlayProps };
}

/** A button that runs a command, which needs the engine. */
export const createActionLink = (
  { engine: { isOnline }, halvek }: EngineDebuggerDocumentModel,
  elementId: string,
  tooltip: string,
  icon: string,
  command: string,
  commandArgs: unknown[],
): PositionedOverlay =>
  createBelowItem({
    elementId,
    className: `bpmn-element-overlay__below-item--${isOnline ? 'action' : 'disabled'}`,
    tooltip: isOnline ? tooltip : `${tooltip} (the engine is not connected)`,
    icons: isOnline ? [`far ${icon}`, `fas ${icon}`] : [`far ${icon}`],
    onClick: isOnline ? (_id, event) => halvek.commands.getClickHandler()(command, commandArgs)(event) : undefined,
  });

/** The same, drawn by another component, which gets more to know. */
export const drawnBy = <Props extends object>(
  overlayElement: FunctionComponent<Badge & Props>,
  props: Props,
  item: PositionedOverlay,
): PositionedOverlay => ({
  ...item,
  overlayElement,
  overlayProps: { ...item.overlayProps, ...props },
});
