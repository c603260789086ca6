/** The first part of a UUID is enough for people. */
const shortenId = (id?: string | null): string => /^([^-]+)-/.exec(id ?? '')?.[1] ?? id ?? '';

export const getShortProcessInstanceId = shortenId;
export const getShortFlowNodeInstanceId = shortenId;
export const getShortMultiInstanceId = shortenId;

const generatedCorrelationId = /^((?:cronjob_)?[0-9a-f]{8})-[0-9a-f]{4}-[0-5][0-9a-f]{3}-[089ab][0-9a-f]{3}-[0-9a-f]{12}$/i;

/** Only those that the engine has made up: others mean something to somebody. */
export function getShortCorrelationId(id?: string | null): string {
  return generatedCorrelationId.exec(id ?? '')?.[1] ?? id ?? '';
}

/** Whether a text may be the first part of an id that the engine has made up. */
export const isShortId = (text: string): boolean => /^(cronjob_)?[0-9a-f]{8}$/i.test(text);
