/** Until the page is laid out. */
const layoutTime = 300;
/** The system may still read the page when the request returns. */
const readingTime = 1000;

/** Opens the system's print dialog for a page that nobody sees. */
export function printAsPdf(html: string): void {
  const frame = document.createElement('iframe');
  Object.assign(frame.style, { position: 'fixed', top: '-10000px', left: '-10000px', width: '1px', height: '1px' });
  document.body.append(frame);
  const { contentDocument, contentWindow } = frame;
  if (!contentDocument || !contentWindow) {
    frame.remove();
    return;
  }
  contentDocument.open();
  contentDocument.write(html);
  contentDocument.close();
  setTimeout(() => {
    contentWindow.print();
    setTimeout(() => frame.remove(), readingTime);
  }, layoutTime);
}
