import { deserializeJson } from '../errors/serializeJson';
import { BpmnType } from '../process-model/enumerations';
import type { CronjobConfiguration } from './CronjobConfiguration';
import type { DataObjectInstance } from './DataObjectInstance';
import type { DeployedProcessDefinition, ProcessModel } from './DeployedProcessDefinition';
import type { ExternalTask } from './ExternalTask';
import type { FlowNodeInstance } from './FlowNodeInstance';
import type { ProcessInstance } from './ProcessInstance';

/** A record as the engine sends it: JSON, with texts for dates and often for errors. */
export type Raw = Record<string, unknown>;

export function mapProcessDefinition(raw: Raw): DeployedProcessDefinition {
  const processModels = ((raw.processModels ?? []) as Raw[]).map(mapProcessModel);
  return { ...raw, deployedAt: new Date(raw.deployedAt as string), processModels } as DeployedProcessDefinition;
}

export function mapProcessModel(raw: Raw): ProcessModel {
  return { ...raw } as unknown as ProcessModel;
}

export function mapProcessInstance(raw: Raw): ProcessInstance {
  return convert(raw, ['createdAt', 'finishedAt', 'restartedAt']);
}

export function mapFlowNodeInstance(raw: Raw): FlowNodeInstance {
  if (raw.flowNodeType === BpmnType.businessRuleTask) return mapBusinessRuleTask(raw);
  if (raw.flowNodeType === BpmnType.serviceTask) return mapServiceTask(raw);
  return convert(raw, flowNodeInstanceDates);
}

export function mapBusinessRuleTask(raw: Raw): FlowNodeInstance {
  return convert(convertExternalTaskData(raw, 'businessRuleTaskData'), flowNodeInstanceDates);
}

export function mapServiceTask(raw: Raw): FlowNodeInstance {
  const task: FlowNodeInstance = convert(convertExternalTaskData(raw, 'externalTaskData'), flowNodeInstanceDates);
  if (task.httpServiceTaskData) task.httpServiceTaskData = { ...task.httpServiceTaskData };
  return task;
}

export function mapCronjobConfiguration(raw: Raw): CronjobConfiguration {
  return convert(raw, ['lastTriggerDate', 'nextTriggerDate']);
}

export function mapDataObjectInstance(raw: Raw): DataObjectInstance {
  return convert(raw, ['createdAt', 'updatedAt']);
}

export function mapExternalTask(raw: Raw): ExternalTask {
  return convert(raw, ['lockExpirationTime', 'createdAt', 'finishedAt']);
}

const flowNodeInstanceDates = ['startedAt', 'finishedAt'];

/** Copies a record; dates that are empty are left out, and an error that came as text becomes an error again. */
function convert<Result>(raw: Raw, dates: string[]): Result {
  const record = { ...raw };
  for (const name of dates) {
    if (record[name]) record[name] = new Date(record[name] as string);
    else delete record[name];
  }
  if (typeof record.error === 'string') record.error = deserializeJson(record.error);
  return record as Result;
}

function convertExternalTaskData(raw: Raw, name: string): Raw {
  return raw[name] ? { ...raw, [name]: convert(raw[name] as Raw, ['lockExpirationTime', 'finishedAt']) } : raw;
}
