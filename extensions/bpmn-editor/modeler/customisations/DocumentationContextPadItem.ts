/*
 * Adds an entry to the context pad that runs a workbench command. One method decides by element
 * type and by whether the command is registered, the other returns the entries with this one
 * added.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import type { ContextPadEntries } from 'diagram-js/lib/features/context-pad/ContextPadProvider';
import type { Halvek } from '../../../../workbench/Halvek';
import type { ContextPadItem } from './contextPad';

const command = 'bpmnDocumentationEditor.workbench.openOrFocusBpmnDocumentationEditor';
/**
 * Anchored at both ends, so only whole types match: bpmn:Lane gets no entry, bpmn:SubProcess does.
 */
const undocumented =
  /^(label|bpmn:(SequenceFlow|MessageFlow|Association|DataInputAssociation|DataOutputAssociation|Label|Lane|LaneSet|Group|TextAnnotation))$/;

export class DocumentationContextPadItem implements ContextPadItem {
  constructor(private readonly halvek: Halvek) {}

  showAtElement({ type }: Element): boolean {
    return !undocumented.test(type) && this.halvek.commands.isRegistered(command);
  }

  addToEntries(_element: Element, entries: ContextPadEntries): ContextPadEntries {
    // The command is run without the element.
    const click = () => this.halvek.commands.executeCommand(command);
    return {
      ...entries,
      'custom-documentation': { group: 'model', className: 'far fa-file-alt', title: 'View Element Documentation', action: { click } },
    };
  }
}
