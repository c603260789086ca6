/*
 * Draws the low-code icons as inline SVG and lists them by the keys under which they are
 * registered. One drawn element may serve several keys, and one entry is a string of icon font
 * classes instead of a drawing.
 */
import type { SVGProps } from 'react';
import type { IconValue } from '../../workbench/icons/IconMediator';

const filled = { fill: 'currentColor' };
/**
 * Without "as const" the line cap would widen to string, which the SVG attributes don't accept.
 */
const line = { fill: 'none', stroke: 'currentColor', strokeWidth: 2, strokeLinecap: 'round' } as const;

const lowCodeLogo = draw({ viewBox: '0 0 100 100', ...filled }, [
  'M16 10h26a8 8 0 0 1 8 8v18a8 8 0 0 1-8 8H16a8 8 0 0 1-8-8V18a8 8 0 0 1 8-8z',
  'M58 56h26a8 8 0 0 1 8 8v18a8 8 0 0 1-8 8H58a8 8 0 0 1-8-8V64a8 8 0 0 1 8-8z',
  'M24 52h10v11a5 5 0 0 0 5 5h3v10h-3a15 15 0 0 1-15-15z',
]);
/**
 * The last path draws three strokes of length 0.01, which the round caps turn into dots.
 */
const swaggerLogo = draw({ viewBox: '0 0 32 32', ...line }, [
  'M16 2a14 14 0 1 0 0 28a14 14 0 1 0 0-28z',
  'M11 10c-2 0-2.5 1-2.5 2.5v1c0 1.5-.5 2.5-2 2.5c1.5 0 2 1 2 2.5v1c0 1.5.5 2.5 2.5 2.5',
  'M21 10c2 0 2.5 1 2.5 2.5v1c0 1.5.5 2.5 2 2.5c-1.5 0-2 1-2 2.5v1c0 1.5-.5 2.5-2.5 2.5',
  'M12 16h.01M16 16h.01M20 16h.01',
]);

export const icons: Record<string, IconValue> = {
  lowCodeLogo,
  swaggerLogo,
  editorLogo: 'fal fa-project-diagram low-code__viewer--tab-icon',
  portalLogo: draw({ viewBox: '0 0 448 512', ...filled }, ['M136 64h176v176H136z', 'M24 272h176v176H24z', 'M248 272h176v176H248z']),
  'lowCodeBrowser/activity-bar-icon': lowCodeLogo,
  'lowCodeBrowser/swagger-ui': swaggerLogo,
  'lowcode/editor': lowCodeLogo,
};

/** As large as the text around it. */
function draw(attributes: SVGProps<SVGSVGElement>, paths: string[]) {
  // The attributes come last and so win over the defaults. Paths serve as keys and must differ
  // within an icon.
  return (
    <svg className="low-code__viewer--tab-icon" width="1em" height="1em" aria-hidden="true" {...attributes}>
      {paths.map((path) => (
        <path key={path} d={path} />
      ))}
    </svg>
  );
}
