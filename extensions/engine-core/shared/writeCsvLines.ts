/** Lines of cells for a spreadsheet. Those of our users expect the semicolon. */
export const writeCsvLines = (lines: string[][]): string =>
  byteOrderMark + lines.map((cells) => `${cells.map(writeCell).join(';')}\n`).join('');

/** Without it Excel takes the text for one in an older encoding, and garbles every "ü". */
const byteOrderMark = '\uFEFF';

/** Spreadsheets run what looks like a formula, and whoever may start a process chooses some of the texts. An apostrophe keeps them texts. */
const formula = /^([=+@\t\r]|-(?![-\d.]*$))/;

function writeCell(text: string): string {
  const safeText = formula.test(text) ? `'${text}` : text;
  return /[";\r\n]/.test(safeText) ? `"${safeText.replaceAll('"', '""')}"` : safeText;
}
