import { connectHost } from './shell/connectHost';

/** The line to the host. What the page offers is offered before the first message can arrive, as its scripts run in one go. */
export const host = connectHost({});
