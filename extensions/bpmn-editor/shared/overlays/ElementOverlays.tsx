/*
 * Draws the views of one element from its descriptors: covers and the six positions within its
 * bounds in one component, the items below it in another, because the two live in separate
 * containers. Each picks what concerns it from the same list. Both compare their props by content,
 * so a list that was built anew with equal entries causes no drawing.
 */
import type { Rect } from 'diagram-js/lib/util/Types';
import { isEqual } from 'es-toolkit';
import { type ComponentType, type CSSProperties, memo, useState } from 'react';
import { type BpmnElementOverlayDescriptor, OverlayPosition, type PositionedOverlay } from './BpmnElementOverlayDescriptor';
import type { RowPlace } from './placeRows';
import './elementOverlays.css';

interface Props {
  descriptors: BpmnElementOverlayDescriptor[];
  width: number;
  height: number;
  /** The events at its edge, seen from its corner: they have colours of their own. */
  events: Rect[];
}

/**
 * The first entry ends the class name of the row, the others are its left and right positions. The
 * position below is missing here because RowBelow draws it.
 */
const rows = [
  ['top', OverlayPosition.topLeft, OverlayPosition.topRight],
  ['middle', OverlayPosition.middleLeft, OverlayPosition.middleRight],
  ['bottom', OverlayPosition.bottomLeft, OverlayPosition.bottomRight],
] as const;

/** What lies over one element, in the element's size. Most elements stay as they are when a diagram changes. */
export const ElementOverlays = memo(({ descriptors, width, height, events }: Props) => {
  const views = descriptors.filter((descriptor) => descriptor.type === 'positioned');
  // Several full covers become one div with all their classes; other types answer an empty list,
  // which flatMap drops.
  const coverClasses = descriptors.flatMap((descriptor) => (descriptor.type === 'full_cover' ? descriptor.cssClassName : []));
  return (
    <div className="bpmn-element-overlays" style={getSize(width, height)}>
      <div className="bpmn-element-overlay-backdrop">
        {coverClasses.length > 0 && (
          <div
            className={`bpmn-element-overlay__full-cover ${coverClasses.join(' ')}`}
            style={{ clipPath: events.length > 0 ? cutOut(events, width, height) : undefined }}
          />
        )}
        {descriptors.map(
          (descriptor, index) =>
            descriptor.type === 'partial_cover' && (
              <div
                key={index}
                className={`bpmn-element-overlay__partial-cover ${descriptor.cssClassName}`}
                style={getSize(descriptor.width, descriptor.height)}
              />
            ),
        )}
        {views.some(({ position }) => position !== OverlayPosition.below) &&
          rows.map(([row, left, right]) => (
            <div key={row} className={`bpmn-element-overlay__${row}`}>
              <div className="bpmn-element-overlay__indicator bpmn-element-overlay__left">{drawViews(views, left)}</div>
              <div className="bpmn-element-overlay__indicator bpmn-element-overlay__right">{drawViews(views, right)}</div>
            </div>
          ))}
      </div>
    </div>
  );
}, isEqual);

/** Signs and buttons under one element. Under the pointer they stay where they are, whatever a click adds or takes away behind them. */
export const RowBelow = memo(({ descriptors, isUpright, isRising, anchor }: Pick<Props, 'descriptors'> & RowPlace) => {
  // While this is null, the shift is a share of the row's own width and follows it. Entering
  // freezes it in pixels: a centred row 60 wide is held at -30px, and when it grows to 80 its left
  // edge stays, where -50% would move it to -40px.
  const [heldLeft, holdLeft] = useState<string | null>(null);
  return (
    <div
      className={`bpmn-element-overlay__below ${isUpright ? 'bpmn-element-overlay__below--upright' : ''}`}
      style={{ translate: `${heldLeft ?? `${-100 * anchor}%`} ${isRising ? -100 : 0}%` }}
      onPointerEnter={({ currentTarget }) => holdLeft(`${-anchor * currentTarget.offsetWidth}px`)}
      onPointerLeave={() => holdLeft(null)}
    >
      {drawViews(
        descriptors.filter((descriptor) => descriptor.type === 'positioned'),
        OverlayPosition.below,
      )}
    </div>
  );
}, isEqual);

/** With room for a halo around it. */
function cutOut(events: Rect[], width: number, height: number): string {
  const holes = events.map(({ x, y, width, height }) => {
    const arc = `a${width / 2} ${height / 2} 0 0 0`;
    // Two half ellipses, from the left end along the bottom to the right and back along the top.
    // They run against the direction of the outer rectangle, which is what makes them holes under
    // the default fill rule.
    return `M${x} ${y + height / 2}${arc} ${width} 0${arc} ${-width} 0`;
  });
  // The rectangle reaches 20 beyond each side: for an element of 100 by 80 it starts at -20,-20
  // and is 140 by 120.
  return `path('M-20-20h${width + 40}v${height + 40}h${-width - 40}${holes.join('')}')`;
}

const getSize = (width: number, height: number) => ({ '--width': `${width}px`, '--height': `${height}px` }) as CSSProperties;

/**
 * The keys are indexes within one position: an item added at the end leaves those before it
 * mounted, while one added in front shifts them all.
 */
function drawViews(views: PositionedOverlay[], position: OverlayPosition) {
  return views
    .filter((view) => view.position === position)
    .map(({ overlayElement, overlayProps }, index) => {
      // The descriptor's type accepts a component with any props, so nothing checks here that
      // overlayProps fit it.
      const View = overlayElement as ComponentType;
      return <View key={index} {...overlayProps} />;
    });
}
