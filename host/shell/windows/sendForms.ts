import type { Protocol } from 'devtools-protocol';
import type { PrepareForm } from '../browser/allowFraming';
import type { Target } from '../browser/Target';

/** Whether the request is paused for the second time. */
export const isAnswered = ({ responseStatusCode, responseErrorReason }: Protocol.Fetch.RequestPausedEvent): boolean =>
  Boolean(responseStatusCode ?? responseErrorReason);

/** Lets a form that a page sends to another site take along the cookies that are for all sites: many sign-ins end with one. */
export function sendForms(page: Target, prepareForm: PrepareForm): void {
  const begunAnew = new Set<string>();
  const send = async ({ requestId, redirectedRequestId = '', request }: Protocol.Fetch.RequestPausedEvent) => {
    const { url, method, headers } = request;
    const isFromOtherSite = method === 'POST' && headers.Origin !== new URL(url).origin;
    if (begunAnew.delete(redirectedRequestId) || !isFromOtherSite || !(await prepareForm(url).catch(() => false)))
      return page.tell('Fetch.continueRequest', { requestId });
    begunAnew.add(requestId); // what is done with its cookies was decided when it began
    page.tell('Fetch.fulfillRequest', { requestId, responseCode: 307, responseHeaders: [{ name: 'location', value: url }] });
  };
  page.on('Fetch.requestPaused', (event) => {
    if (!isAnswered(event)) void send(event);
  });
}
