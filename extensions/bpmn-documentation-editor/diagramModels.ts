import type { BpmnElement, BpmnElementOf } from '../bpmn-editor/shared/elements/BpmnElement';
import type { BpmnElementKind } from '../bpmn-editor/shared/elements/BpmnElementKind';

/** What the pane asks of an open diagram. */
export interface EditedDiagram {
  selection: {
    countElements(): number;
    /** A label stands for its element. */
    getOnlyElementOrNull(): BpmnElement | null;
    /** Of that element alone. */
    getKey(): string;
    selectElement(elementId: string): void;
  };
  elements: {
    getById(elementId: string): BpmnElement | null;
    setElementProperty(elementId: string, property: 'documentation', text: string): void;
    getFormFieldIds(userTaskId: string): string[];
    addUserTaskFormField(userTaskId: string): string;
    setUserTaskFormFieldProperty(userTaskId: string, formFieldId: string, changes: Record<string, unknown>): void;
  };
}

export type UserTask = BpmnElementOf<BpmnElementKind.UserTask>;

/** What it asks of a diagram that lies on an engine. */
export interface DeployedDiagram {
  readonly selectedElements: { id: string; name?: string; type: string; documentation: string }[];
}
