/*
 * Gives the engine select in the menu bar its icon.
 */
import { Mark } from '../../components/Mark';
import type { IconValue } from '../../workbench/icons/IconMediator';

export const icons: Record<string, IconValue> = {
  'engineMenubar/engine-logo': <Mark name="engine-line" size={15} />,
};
