import type { Target } from '../browser/Target';
import { isAnswered } from './sendForms';

/** Makes downloads of PDF files, which the browser does not show inside of a sandbox. */
export function savePdfFiles(page: Target, isWanted: (frameId: string) => boolean): void {
  page.on('Fetch.requestPaused', (event) => {
    if (!isAnswered(event)) return;
    const { requestId, frameId, responseStatusCode: responseCode, responseHeaders = [] } = event;
    const read = (name: string) => responseHeaders.find((header) => header.name.toLowerCase() === name)?.value ?? '';
    if (!/^application\/pdf\b/i.test(read('content-type')) || !isWanted(frameId)) return page.tell('Fetch.continueRequest', { requestId });
    const disposition = { name: 'content-disposition', value: read('content-disposition').replace(/^[^;]*/, 'attachment') }; // with its file name
    const others = responseHeaders.filter(({ name }) => name.toLowerCase() !== disposition.name);
    page.tell('Fetch.continueResponse', { requestId, responseCode, responseHeaders: [...others, disposition] });
  });
}
