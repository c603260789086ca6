/*
 * Maps icon names to their drawings, given either as a string of CSS classes or as a JSX element
 * when one icon has to be stacked on another.
 */
import type { IconValue } from '../../workbench/icons/IconMediator';

export const icons: Record<string, IconValue> = {
  'contributor-labs/document-type/default': 'fad fa-vial contribution-labs__document--tab-icon',
  'contributor-labs/hero': 'fal fa-vial contribution-labs__document--tab-icon',
  'contributor-labs/tree/stack-example': (
    <span className="fa-stack labs-stacked-icon">
      <i className="fas fa-camera fa-stack-1x" />
      <i className="fas fa-ban fa-stack-2x icon-red" />
    </span>
  ),
};
