import { monaco } from './monaco';

const { KeyCode, KeyMod } = monaco;
const nothing = 'field.doNothing';
const leave = 'field.leave';

/** The names under which editors tell their kind to the rules below: a key bound to one editor would hold in all of them. */
export const fieldContext = 'isCodeField';
export const oneLineContext = 'isOneLineCodeField';
export const plainContext = 'isOutsideOfExpression';

monaco.editor.registerCommand(nothing, () => {});
monaco.editor.registerCommand(leave, leaveField);

monaco.editor.addKeybindingRules([
  { keybinding: KeyMod.CtrlCmd | KeyCode.KeyK, command: `^${nothing}` }, // "^" lets the key go on: the workbench has commands that begin with it
  { keybinding: KeyMod.CtrlCmd | KeyMod.Shift | KeyCode.KeyZ, command: nothing, when: fieldContext },
  { keybinding: KeyMod.CtrlCmd | KeyCode.KeyY, command: 'redo', when: fieldContext },
  ...[
    KeyCode.F1,
    KeyMod.CtrlCmd | KeyCode.KeyF,
    KeyMod.CtrlCmd | KeyCode.KeyH,
    KeyMod.Shift | KeyCode.Enter,
    KeyMod.CtrlCmd | KeyCode.Enter,
    KeyMod.CtrlCmd | KeyMod.Shift | KeyCode.Enter,
  ].map((keybinding) => ({ keybinding, command: nothing, when: oneLineContext })),
  { keybinding: KeyCode.Enter, command: leave, when: `${oneLineContext} && !suggestWidgetVisible` },
  { keybinding: KeyMod.CtrlCmd | KeyCode.Space, command: nothing, when: plainContext },
]);

function leaveField(): void {
  const field = document.activeElement as HTMLElement;
  field.blur();
  // Tab leads to the next field: by itself the browser would go on from what was scrolled into view last, such as a row of a list
  const goOn = ({ key }: KeyboardEvent) => {
    if (key === 'Tab' && document.activeElement === document.body) field.focus({ preventScroll: true });
  };
  addEventListener('keydown', goOn, { capture: true, once: true });
}
