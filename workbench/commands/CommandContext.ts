import { writeJson } from '../../base/writeJson';

/** Of a click, what the page's events and those of the components have in common. */
export type ClickEvent = Pick<MouseEvent, 'altKey' | 'clientX' | 'clientY' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/** How a command was started; code that executes one need not give any. */
export type CommandContext =
  | { type: 'mouse'; mouseEvent: ClickEvent }
  | { type: 'keybinding'; keyboardEvent: KeyboardEvent }
  | { type: 'generic'; data: { inputValue: string }; event?: unknown };

type GenericCommandContext = Extract<CommandContext, { type: 'generic' }>;
type KeybindingCommandContext = Extract<CommandContext, { type: 'keybinding' }>;

export function assertGenericCommandContext(context: CommandContext | null | undefined): asserts context is GenericCommandContext {
  if (context?.type === 'generic') return;
  throw new Error(`Unexpected value: The given CommandContext should be of type 'generic' here, got: ${writeJson(context)}`);
}

export function assertKeybindingCommandContext(context: CommandContext | null | undefined): asserts context is KeybindingCommandContext {
  if (context?.type === 'keybinding') return;
  throw new Error(`Unexpected value: \`ctx\` should have type 'keybinding' here, got ${writeJson(context)}`);
}
