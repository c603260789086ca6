import type { CSSProperties } from 'react';
import { getStepType } from './kinds';

/** For the style sheet: the colour of the step's type in both themes. */
export function getStepColor(type: string): CSSProperties {
  const { color, darkColor } = getStepType(type);
  return { '--step-color': `light-dark(${color}, ${darkColor})` } as CSSProperties;
}
