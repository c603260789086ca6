import { BpmnModelParser } from '../../../engine-client/process-model/BpmnModelParser';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngineQuietly } from '../../engine-core/shared/askEngine';
import { ProcessDefinition } from '../../engine-core/shared/ProcessDefinition';

interface Request {
  engineUrl: string;
  processDefinitionId: string;
  /** Asks for the version with which this instance runs. */
  processInstanceId?: string;
}

/** A definition as it is deployed, and whether the engine starts new instances with this version. */
export async function fetchDefinition(halvek: Halvek, { engineUrl, processDefinitionId, processInstanceId }: Request) {
  const [newest, ofInstance] = await askEngineQuietly(halvek, engineUrl, ({ processDefinitions, processInstances }, identity) => {
    const options = { includeXml: true, identity };
    return Promise.all([
      processDefinitions.getById(processDefinitionId, options),
      processInstanceId ? processInstances.getProcessDefinition(processInstanceId, options) : null,
    ]);
  });
  const deployed = ofInstance ?? newest;
  const definitions = await new BpmnModelParser().parseXmlToObjectModel(deployed.xml!);
  // the engine decides, not the diagram
  for (const { processModelId, isExecutable } of deployed.processModels) {
    const process = definitions.processes.find(({ id }) => id === processModelId);
    if (process) process.isExecutable = isExecutable;
  }
  return { definition: new ProcessDefinition(definitions, deployed), isMostRecent: deployed.hash === newest.hash };
}
