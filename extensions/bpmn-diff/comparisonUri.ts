import { buildFragmentUri, parseFragmentUri } from '../../base/fragmentUris';

export const BPMN_DIFF_DOCUMENT_TYPE = 'bpmn.diff';

/** The content of a file as it is saved, or the unsaved data of the open document. */
export type ComparedData = 'current' | 'original';

/** What a comparison URI tells. Stored layouts and links may lack any of it. */
export interface Comparison {
  parentUri: string;
  beforeUri?: string;
  beforeData?: string;
  afterUri?: string;
  afterData?: string;
}

/** Without further arguments: the saved file and its unsaved working copy. */
export function createBpmnDiffUri(
  beforeUri: string,
  afterUri = beforeUri,
  beforeData: ComparedData = 'original',
  afterData: ComparedData = 'current',
): string {
  return buildFragmentUri(BPMN_DIFF_DOCUMENT_TYPE, beforeUri, 'side-by-side', { beforeUri, beforeData, afterUri, afterData });
}

/** When the earlier document gets another name, only the parent follows it. */
export function parseBpmnDiffUri(uri: string): Comparison {
  const { parentUri, data } = parseFragmentUri(uri);
  if (!data.beforeUri) return { parentUri, ...data };
  const afterUri = data.afterUri === data.beforeUri ? parentUri : data.afterUri;
  return { parentUri, ...data, beforeUri: parentUri, afterUri };
}

/** Neither side needs an open document. */
export function comparesSavedFiles(uri: string): boolean {
  const { beforeData, afterData } = parseBpmnDiffUri(uri);
  return beforeData !== 'current' && afterData !== 'current';
}
