import type { Protocol } from 'devtools-protocol';
import type { PrepareForm } from '../browser/allowFraming';
import type { Target } from '../browser/Target';

/** Whether the request is paused for the second time. */
export const isAnswered = ({ responseStatusCode, responseErrorReason }: Protocol.Fetch.RequestPausedEvent): boolean =>
  Boolean(responseStatusCode ?? responseErrorReason);

/** Lets a form that a page sends to another site take along the cookies that are for all sites: many sign-ins end with one. */
export function sendForms(page: Target, prepareForm: PrepareForm): void {
  const begunAnew = new Map<string, () => void>();
  const send = async ({ requestId, redirectedRequestId = '', request }: Protocol.Fetch.RequestPausedEvent) => {
    const { url, method, headers } = request;
    const dropCookies = begunAnew.get(redirectedRequestId);
    begunAnew.delete(redirectedRequestId);
    dropCookies?.(); // what is done with them was decided when the request began
    const isFromOtherSite = method === 'POST' && headers.Origin !== new URL(url).origin;
    const prepared = !dropCookies && isFromOtherSite && (await prepareForm(url).catch(() => null));
    if (!prepared) return page.tell('Fetch.continueRequest', { requestId });
    begunAnew.set(requestId, prepared);
    page.tell('Fetch.fulfillRequest', { requestId, responseCode: 307, responseHeaders: [{ name: 'location', value: url }] });
  };
  page.on('Fetch.requestPaused', (event) => {
    if (!isAnswered(event)) void send(event);
  });
}
