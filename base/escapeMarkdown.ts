/** A text of others for a place that shows markdown: it appears letter by letter, line by line. */
export function escapeMarkdown(text: string): string {
  return text.trim().replace(/[!-/:-@[-`{-~\n]/g, '\\$&');
}
