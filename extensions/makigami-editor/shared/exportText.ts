/** Lines of cells for a spreadsheet. Cells that would fall apart are quoted. */
export function writeCsv(lines: (number | string)[][]): string {
  return lines.map((cells) => cells.map((cell) => quote(String(cell))).join(',')).join('\n');
}

/** A row of a markdown table. What would end the cell or the row is written so that it does not; nothing is a "-". */
export function writeTableRow(cells: (number | string)[]): string {
  const written = cells.map(
    (cell) =>
      String(cell)
        .replaceAll('|', '\\|')
        .replace(/\r\n?|\n/g, '<br>') || '-',
  );
  return `| ${written.join(' | ')} |`;
}

/** A share in whole percent, halves rounded up; nothing of nothing is 0. */
export function getPercent(part: number, whole: number): number {
  return whole === 0 ? 0 : Math.round((part / whole) * 100);
}

/** The user is asked where it goes. */
export function downloadCsv(name: string, text: string): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(new Blob([text], { type: 'text/csv' }));
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000); // the download reads it later
}

const quote = (text: string): string => (/[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text);
