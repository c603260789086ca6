import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { loadXml } from '../../bpmn-editor/shared/loadXml';
import { askEngine } from '../shared/askEngine';
import { chooseEngine, deployTexts, saveForDeployment, tryToDeploy } from '../shared/deployment';
import { reportDeployment } from '../shared/reportDeployment';

export const deployCommands: CommandTable = {
  'engine.deployBpmnFromFile': {
    enabled: ({ engines, files }, uri: string) => files.isLocalFilename(uri) && uri.endsWith('.bpmn') && engines.getTolvanes().length > 0,
    run: deployBpmnFromFile,
  },
};

async function deployBpmnFromFile(halvek: Halvek, uri: string, skipsOverwriteQuestion?: boolean): Promise<void> {
  const { editors, engines, files } = halvek;
  const editorDocument = editors.getEditorDocumentByUri(uri);
  if (editorDocument && !(await saveForDeployment(halvek, [editorDocument]))) return;
  const xml = await loadXml(files, uri);
  const usedUrls = [engines.getLastDeploymentTargetUrl(), halvek.commands.executeCommand<string | null>('engineMenubar.getEngineUrl')];
  // that of this computer is not listed before it runs: the only one in the list may be another than the user means
  const urls = new Set([...engines.getTolvanes().map(({ engineUrl }) => engineUrl), ...usedUrls.filter((url) => url !== null)]);
  const engineUrl = urls.size === 1 ? [...urls][0]! : await chooseEngine(halvek, 'Deploy', usedUrls);
  if (!engineUrl) return;
  await tryToDeploy(halvek, async () => {
    const id = await readDefinitionsId(xml);
    const warning = id && skipsOverwriteQuestion !== true ? await findWarning(halvek, engineUrl, id) : null;
    if (warning && !(await mayOverwrite(halvek, warning))) return;
    await deployTexts(halvek, engineUrl, xml);
    engines.setLastDeploymentTargetUrl(engineUrl);
    reportDeployment(halvek, files.getFilename(uri), engineUrl, id);
  });
}

/** Null when the text can't be read: the engine will say why. */
async function readDefinitionsId(xml: string): Promise<string | null> {
  const { BpmnModelParser } = await import('../../../engine-client/process-model/BpmnModelParser');
  return new BpmnModelParser().parseXmlToObjectModel(xml).then(
    ({ id }) => id,
    () => null,
  );
}

/** Null when the engine has no diagram with the id. Not to know it is no reason to overwrite somebody's process. */
async function findWarning(halvek: Halvek, engineUrl: string, id: string): Promise<string | null> {
  try {
    await askEngine(halvek, engineUrl, ({ processDefinitions }, identity) => processDefinitions.getById(id, { identity }));
    return 'Process already exists on target engine';
  } catch (error) {
    const { code } = error as { code?: unknown };
    if (typeof code !== 'number' || code === 401) throw error; // it does not answer at all, or only to users
    return code === 404 ? null : 'Process may already exist on target engine';
  }
}

async function mayOverwrite({ dialog }: Halvek, title: string): Promise<boolean> {
  const { response } = await dialog.open({
    title,
    content: { type: 'text', text: 'Do you want to overwrite it?' },
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Overwrite', response: 'proceed', default: true },
    ],
  });
  return response === 'proceed';
}
