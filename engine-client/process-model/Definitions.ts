import type { BaseElement, Collaboration, ExtensionElements } from './elements';
import { BpmnType } from './enumerations';
import type { EndEvent, FlowNodeOfType, StartEvent } from './flowNodes';
import type { Process } from './Process';

/** A whole diagram as the engine sees it. */
export class Definitions implements BaseElement {
  id = '';
  displayName?: string;
  /** These four are known only for a diagram that an engine has stored. */
  deployedAt?: Date;
  deployedByUserId?: string;
  hash?: string;
  raw?: string;
  /** The declared namespaces, by the prefixes that are usual for them. */
  xmlns: Partial<Record<'bpmn' | 'bpmndi' | 'dc' | 'di' | 'omgdc' | 'omgdi' | 'signavio' | 'camunda' | 'xsi', string>> = {};
  targetNamespace?: string;
  expressionLanguage?: string;
  exporter?: string;
  exporterVersion?: string;
  /** Without an id and without participants when the diagram has no pools. */
  collaboration: Collaboration = { id: '', extensionElements: { camundaExtensionProperties: [] }, participants: [], messageFlows: [] };
  processes: Process[] = [];
  documentation?: string;
  extensionElements: ExtensionElements = { camundaExtensionProperties: [] };

  getAllStartEvents(): StartEvent[] {
    return this.getFlowNodesByType(BpmnType.startEvent);
  }

  getAllEndEvents(): EndEvent[] {
    return this.getFlowNodesByType(BpmnType.endEvent);
  }

  getFlowNodesByType<Type extends BpmnType>(type: Type): FlowNodeOfType<Type>[] {
    return this.processes.flatMap((process) => process.getFlowNodesByType(type));
  }
}
