/** Files that nothing in the page takes would be opened by the browser in a window of its own. A page can't read their paths: the host can. */
export function catchDroppedFiles(report: () => void): void {
  const isMeantForWindow = ({ defaultPrevented, dataTransfer }: DragEvent) =>
    !defaultPrevented && dataTransfer !== null && dataTransfer.types.includes('Files');
  addEventListener('dragover', (event) => {
    if (isMeantForWindow(event)) event.preventDefault();
  });
  addEventListener('drop', (event) => {
    if (!isMeantForWindow(event)) return;
    event.preventDefault();
    Object.assign(window, { droppedFiles: [...event.dataTransfer!.files] });
    report();
  });
}
