/*
 * Defines the commands behind the keys of the quick jump and of trees. The two that show the quick
 * jump call it directly; the others go through forFocusedView, which finds the view from the
 * element that received the key, so several trees can be open without getting in each other's way.
 */
import { assertKeybindingCommandContext, type CommandContext } from '../../../workbench/commands/CommandContext';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { TreeViewMediator } from '../../../workbench/tree/TreeViewMediator';
import { QuickJumpViewMediator } from '../../../workbench/views/QuickJumpViewMediator';
import type { ViewMediator } from '../../../workbench/views/ViewMediatorManager';

type CommandRow = CommandTable[string];

export const quickJumpCommands: CommandTable = {
  'std.quickJump.show': { run: ({ quickJump }) => quickJump.showRecentFiles() },
  'std.quickJump.showCommands': { run: ({ quickJump }) => quickJump.showCommands() },
  'std.quickJump.hide': forFocusedView(QuickJumpViewMediator, (view) => view.hide()),
  'std.quickJump.selectPrevious': forFocusedView(QuickJumpViewMediator, (view) => view.selectPreviousEntry()),
  'std.quickJump.selectNext': forFocusedView(QuickJumpViewMediator, (view) => view.selectNextEntry()),
  'std.quickJump.openSelected': forFocusedView(QuickJumpViewMediator, (view) => view.openSelectedEntryAndClose()),
};

export const treeCommands: CommandTable = {
  'std.treeview.selectPrevious': forFocusedView(TreeViewMediator, (tree) => tree.selectPreviousEntry()),
  'std.treeview.selectNext': forFocusedView(TreeViewMediator, (tree) => tree.selectNextEntry()),
  'std.treeview.collapseSelected': forFocusedView(TreeViewMediator, (tree) => tree.collapseSelected()),
  'std.treeview.expandSelected': forFocusedView(TreeViewMediator, (tree) => tree.expandSelected()),
};

/** For keys: acts on the view in which the key was pressed. */
function forFocusedView<View extends ViewMediator>(
  viewClass: abstract new (...args: never[]) => View,
  act: (view: View) => void,
): CommandRow {
  // The class serves to find the view and to give act its type; no instance is made here. Being
  // declared abstract, the parameter also accepts classes that can't be instantiated.
  return {
    withContext: true,
    run({ views }, context: CommandContext) {
      // Has to precede the next line: a command can be run without a key, and then there is no
      // keyboard event to take the element from.
      assertKeybindingCommandContext(context);
      act(views.getByDomNode(viewClass, context.keyboardEvent.target as Element));
    },
  };
}
