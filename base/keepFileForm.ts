const byteOrderMark = '\uFEFF';
const lineEnd = /\r\n?|\n/g;

/** A text as editors take it: without its byte-order mark, and with line feeds alone. */
export const toEditorText = (data: string): string => (data.startsWith(byteOrderMark) ? data.slice(1) : data).replace(/\r\n?/g, '\n');

/**
 * Gives a text from an editor the byte-order mark and the line ends that it had `before` the edit. They may be mixed: each line keeps its
 * own, and a new one gets that of the line above. `saved` has them still when the user has taken everything out.
 */
export function keepFileForm(text: string, before: string, saved: string): string {
  if (text === toEditorText(saved)) return saved; // an undo brings all of them back
  const mark = before.startsWith(byteOrderMark) ? byteOrderMark : '';
  if (!before.includes('\r') && !saved.includes('\r')) return mark + text; // at once, however long it is
  const ends = before.match(lineEnd) ?? saved.match(lineEnd) ?? ['\n'];
  if (ends.every((end) => end === ends[0])) return mark + text.replaceAll('\n', ends[0]!);

  const [lines, linesBefore] = [text.split('\n'), toEditorText(before).split('\n')];
  const added = lines.length - linesBefore.length;
  const lastEdited = lines.findLastIndex((line, index) => line !== linesBefore[index - added]);
  const findPlaceBefore = (index: number) => (index > lastEdited ? index - added : Math.min(index, Math.max(0, lastEdited - added)));
  let index = 0;
  return mark + text.replaceAll('\n', () => ends[findPlaceBefore(index++)] ?? ends.at(-1)!);
}
