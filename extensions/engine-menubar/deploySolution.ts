import { assertNotNull } from '../../base/assertNotNull';
import type { Halvek } from '../../workbench/Halvek';
import { loadXml } from '../bpmn-editor/shared/loadXml';
import { deployTexts, tryToDeploy } from '../engine-core/shared/deployment';

/** A faster deployment needs no notice. */
const noticeDelay = 300;

/** Deploys all diagrams of the solution, and tells while it lasts. A failure is shown; the answer says whether there was none. */
export async function deploySolutionWithProgress(halvek: Halvek, engineUrl: string, viewedUri?: string): Promise<boolean> {
  const { notifications } = halvek;
  let notificationId: string | null = null;
  const timer = setTimeout(() => {
    notificationId = notifications.open({ content: 'Deploying Solution ...', sticky: true, source: 'engineMenubar' });
  }, noticeDelay);
  const isDeployed = await tryToDeploy(halvek, () => deploySolutionProjects(halvek, engineUrl, viewedUri));
  clearTimeout(timer);
  if (notificationId) notifications.close(notificationId);
  return isDeployed;
}

/**
 * One request for each project: its diagrams are deployed together or not at all. Of copies with the same id the engine keeps the last, and
 * the user means the one in view.
 */
async function deploySolutionProjects(halvek: Halvek, engineUrl: string, viewedUri?: string): Promise<void> {
  const projects = halvek.solution.getSolution()?.projects;
  assertNotNull(projects, 'projects');
  let isEmpty = true;
  for (const project of projects) {
    const uris: string[] = [];
    await halvek.files.traverseProject(project, ({ type, uri }) => {
      if (type === 'file' && uri.endsWith('.bpmn')) uris.push(uri);
      return {};
    });
    if (uris.length === 0) continue;
    uris.sort((a, b) => Number(a === viewedUri) - Number(b === viewedUri));
    await deployFiles(halvek, uris, engineUrl);
    isEmpty = false;
  }
  if (isEmpty) throw new Error('Nothing was deployed, because the solution holds no diagrams.');
}

/** Overwrites what the engine has, without a question. */
export async function deployFiles(halvek: Halvek, uris: string[], engineUrl: string): Promise<void> {
  const texts: string[] = [];
  for (const uri of uris) texts.push(await loadXml(halvek.files, uri));
  try {
    await deployTexts(halvek, engineUrl, texts);
  } catch (error) {
    const uri = uris.length > 1 ? uris[await findUnreadable(texts)] : undefined;
    if (!uri) throw error;
    throw new Error(`${halvek.files.getFilename(uri)}: ${(error as Error).message}`, { cause: error });
  }
}

/** Engines don't say which of several diagrams they can't read. -1 when it was something else. */
async function findUnreadable(texts: string[]): Promise<number> {
  const { BpmnModelParser } = await import('../../engine-client/process-model/BpmnModelParser');
  const results = await Promise.allSettled(texts.map((text) => new BpmnModelParser().parseXmlToObjectModel(text)));
  return results.findIndex(({ status }) => status === 'rejected');
}
