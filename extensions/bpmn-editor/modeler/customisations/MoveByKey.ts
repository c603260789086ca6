import KeyboardMoveSelection from 'diagram-js/lib/features/keyboard-move-selection/KeyboardMoveSelection';
import type Selection from 'diagram-js/lib/features/selection/Selection';
import { getParents } from 'diagram-js/lib/util/Elements';

/**
 * What lies in something that is selected itself goes with it, as with the mouse. The kit asks about each of them, and a lane may not move: after
 * "Select all", nothing did.
 */
export class MoveByKey extends KeyboardMoveSelection {
  constructor(...[config, keyboard, modeling, rules, selection]: ConstructorParameters<typeof KeyboardMoveSelection>) {
    super(config, keyboard, modeling, rules, { get: () => getParents(selection.get()) } as Selection);
  }
}
