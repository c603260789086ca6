import type { CommandTable } from '../../../workbench/commands/registerCommands';

type TextInput = HTMLInputElement | HTMLTextAreaElement;
/** Tells the owner of the field what the text is now. */
type SetText = ((text: string) => void) | null;

const isEnabled = (_halvek: unknown, input: TextInput) => !input.disabled;

/** The menu of text fields. */
export const clipboardCommands: CommandTable = {
  'std.internal.copyToClipboard': {
    run: (_halvek, input: TextInput) => navigator.clipboard.writeText(readRange(input).text),
  },
  'std.internal.pasteFromClipboard': {
    enabled: isEnabled,
    async run(_halvek, input: TextInput, setText?: SetText) {
      const text = await navigator.clipboard.readText();
      const { start, end } = readSelection(input);
      replaceRange(input, start, end, text, setText);
    },
  },
  'std.internal.cutToClipboard': {
    enabled: isEnabled,
    async run(_halvek, input: TextInput, setText?: SetText) {
      const { start, end, text } = readRange(input);
      await navigator.clipboard.writeText(text); // first: what can't be written there must not be lost here
      replaceRange(input, start, end, '', setText);
    },
  },
  'std.internal.selectAll': {
    run(_halvek, input: TextInput) {
      input.focus();
      input.select();
    },
  },
  'std.internal.clear': {
    enabled: isEnabled,
    run(_halvek, input: TextInput, setText?: SetText) {
      replaceRange(input, 0, input.value.length, '', setText);
      input.focus();
    },
  },
};

/** Some kinds of fields, such as those for numbers, do not tell their selection: there it is everything. */
function readSelection({ selectionStart, selectionEnd, value }: TextInput): { start: number; end: number } {
  return { start: selectionStart ?? 0, end: selectionEnd ?? value.length };
}

/** The selection, or the whole text when nothing is selected. */
function readRange(input: TextInput): { start: number; end: number; text: string } {
  const { start, end } = readSelection(input);
  return start === end ? { start: 0, end: input.value.length, text: input.value } : { start, end, text: input.value.slice(start, end) };
}

function replaceRange(input: TextInput, start: number, end: number, text: string, setText?: SetText): void {
  const hasCaret = input.selectionStart !== null;
  input.value = input.value.slice(0, start) + text + input.value.slice(end);
  if (hasCaret) input.setSelectionRange(start + text.length, start + text.length);
  setText?.(input.value);
}
