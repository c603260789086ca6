import { MenuId, MenuRegistry } from 'monaco-editor/platform/actions/common/actions';
import { monaco } from './monaco';

const { KeyCode, KeyMod } = monaco;
const nothing = 'field.doNothing';
const leave = 'field.leave';
const freeTab = 'field.freeTab';
/** Escape ends the others first. */
const isIdle = [
  'editorTextFocus',
  '!suggestWidgetVisible',
  '!parameterHintsVisible',
  '!findWidgetVisible',
  '!markersNavigationVisible',
  '!messageVisible',
  '!referenceSearchVisible',
  '!inSnippetMode',
  '!editorHasMultipleSelections',
].join(' && ');

/** The names under which editors tell their kind to the rules below: a key bound to one editor would hold in all of them. */
export const fieldContext = 'isCodeField';
export const oneLineContext = 'isOneLineCodeField';
export const plainContext = 'isOutsideOfExpression';

monaco.editor.registerCommand(nothing, () => {});
monaco.editor.registerCommand(leave, leaveField);
monaco.editor.registerCommand(freeTab, letTabLeadOn);

monaco.editor.addKeybindingRules([
  // "^" lets a key go on to the workbench, which has a command for it, or some that begin with it
  ...[KeyMod.CtrlCmd | KeyCode.KeyK, KeyCode.F1].map((keybinding) => ({ keybinding, command: `^${nothing}` })),
  ...[KeyCode.F3, KeyMod.Shift | KeyCode.F3, KeyMod.CtrlCmd | KeyMod.Shift | KeyCode.KeyO].map((keybinding) => ({
    keybinding,
    command: `^${nothing}`,
    when: `${fieldContext} && !findWidgetVisible`,
  })),
  { keybinding: KeyMod.CtrlCmd | KeyMod.Shift | KeyCode.KeyZ, command: nothing, when: fieldContext },
  { keybinding: KeyMod.CtrlCmd | KeyCode.KeyY, command: 'redo', when: fieldContext },
  ...[
    KeyCode.F2,
    KeyMod.CtrlCmd | KeyCode.KeyF,
    KeyMod.CtrlCmd | KeyCode.KeyG,
    KeyMod.CtrlCmd | KeyCode.KeyH,
    KeyMod.Shift | KeyCode.Enter,
    KeyMod.CtrlCmd | KeyCode.Enter,
    KeyMod.CtrlCmd | KeyMod.Shift | KeyCode.Enter,
    // on Windows or Linux they copy the line
    ...[KeyCode.UpArrow, KeyCode.DownArrow].flatMap((key) => [
      KeyMod.Shift | KeyMod.Alt | key,
      KeyMod.CtrlCmd | KeyMod.Shift | KeyMod.Alt | key,
    ]),
  ].map((keybinding) => ({ keybinding, command: nothing, when: oneLineContext })),
  { keybinding: KeyCode.Enter, command: leave, when: `${oneLineContext} && (${plainContext} || !suggestWidgetHasFocusedSuggestion)` },
  { keybinding: KeyCode.Escape, command: freeTab, when: `${isIdle} && !editorTabMovesFocus` },
  { keybinding: KeyCode.Escape, command: `^${nothing}`, when: `${isIdle} && editorTabMovesFocus` }, // it is for the form around the field
  { keybinding: KeyMod.CtrlCmd | KeyCode.Space, command: nothing, when: plainContext },
]);

/** Lists in the kit's menu: its own commands are none of this window's, and for symbols a field has no room. */
const lists: Record<string, (isField: boolean) => boolean> = {
  'editor.action.quickCommand': () => false,
  'editor.action.quickOutline': (isField) => !isField,
};
for (const item of MenuRegistry.getMenuItems(MenuId.EditorContext)) {
  const isOffered = lists[item.command?.id ?? ''];
  const { when } = item;
  if (!isOffered) continue;
  item.when = {
    evaluate: (context) => isOffered(Boolean(context.getValue(fieldContext))) && (when?.evaluate(context) ?? true),
    keys: () => [...(when?.keys() ?? []), fieldContext],
  };
}

function leaveField(): void {
  const field = document.activeElement as HTMLElement;
  field.blur();
  // Tab leads to the next field: by itself the browser would go on from what was scrolled into view last, such as a row of a list
  const goOn = ({ key }: KeyboardEvent) => {
    if (key === 'Tab' && document.activeElement === document.body) field.focus({ preventScroll: true });
  };
  addEventListener('keydown', goOn, { capture: true, once: true });
}

/** Until the user types again, or has left. */
function letTabLeadOn(): void {
  const field = monaco.editor.getEditors().find((editor) => editor.hasTextFocus())!;
  field.setPosition(field.getPosition()!); // Escape also gives up what is selected
  field.updateOptions({ tabFocusMode: true });
  const indentAgain = () => {
    for (const subscription of subscriptions) subscription.dispose();
    field.updateOptions({ tabFocusMode: false });
  };
  const subscriptions = [field.onDidChangeModelContent(indentAgain), field.onDidBlurEditorText(indentAgain)];
}
