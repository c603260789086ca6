import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { StorageScope } from '../../../workbench/storage/LocalStorageItem';
import { askEngine } from '../shared/askEngine';
import { chooseEngine, deployTexts, saveForDeployment, tryToDeploy } from '../shared/deployment';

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
  const xml = await files.load(uri);
  const tolvanes = engines.getTolvanes();
  const engineUrl =
    tolvanes.length === 1
      ? tolvanes[0]!.engineUrl
      : await chooseEngine(halvek, 'Deploy', [
          engines.getLastDeploymentTargetUrl(),
          halvek.getLocalStorage('EngineMenubar', StorageScope.Instance).load<string>(),
        ]);
  if (!engineUrl) return;
  const presence = skipsOverwriteQuestion === true ? Presence.Absent : await findDefinition(halvek, engineUrl, xml);
  if (presence === Presence.Present && !(await mayOverwrite(halvek))) return;
  const isDeployed = await tryToDeploy(halvek, () =>
    // what the engine did not tell of may be somebody's process: nobody was asked about it
    deployTexts(halvek, engineUrl, xml, presence !== Presence.Unknown),
  );
  if (isDeployed) engines.setLastDeploymentTargetUrl(engineUrl);
}

enum Presence {
  Absent = 'absent',
  Present = 'present',
  Unknown = 'unknown',
}

/** Whether the engine has a diagram with the id of this one. */
async function findDefinition(halvek: Halvek, engineUrl: string, xml: string): Promise<Presence> {
  try {
    const { BpmnModelParser } = await import('../../../engine-client/process-model/BpmnModelParser');
    const { id } = await new BpmnModelParser().parseXmlToObjectModel(xml);
    await askEngine(halvek, engineUrl, ({ processDefinitions }, identity) => processDefinitions.getById(id, { identity }));
    return Presence.Present;
  } catch (error) {
    return (error as { code?: number }).code === 404 ? Presence.Absent : Presence.Unknown;
  }
}

async function mayOverwrite({ dialog }: Halvek): Promise<boolean> {
  const { response } = await dialog.open({
    title: 'Process already exists on target engine',
    content: { type: 'text', text: 'Do you want to overwrite it?' },
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Overwrite', response: 'proceed', default: true },
    ],
  });
  return response === 'proceed';
}
