import type { ComponentType } from 'react';

export enum OverlayPosition {
  topLeft = 'topLeft',
  topRight = 'topRight',
  middleLeft = 'middleLeft',
  middleRight = 'middleRight',
  bottomLeft = 'bottomLeft',
  bottomRight = 'bottomRight',
  below = 'below',
}

export interface PositionedOverlay {
  type: 'positioned';
  elementId: string;
  position: OverlayPosition;
  overlayElement: ComponentType<never>;
  overlayProps: object;
  /** What is below the element can also be hit when the diagram is small. Not for many elements: there it would cover them. */
  staysLarge?: boolean;
}

/** Something that is laid over an element: a small view beside it, or colour on all or a part of it. */
export type BpmnElementOverlayDescriptor =
  | PositionedOverlay
  | { type: 'full_cover'; elementId: string; cssClassName: string }
  | { type: 'partial_cover'; elementId: string; cssClassName: string; width: number; height: number };
