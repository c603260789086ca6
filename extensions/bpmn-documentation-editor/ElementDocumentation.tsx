import { useState } from 'react';
import { MarkdownEditor } from '../../components/markdown-editor/MarkdownEditor';
import type { Halvek } from '../../workbench/Halvek';
import type { BpmnElement } from '../bpmn-editor/shared/elements/BpmnElement';
import type { EditedDiagram } from './diagramModels';

interface Props {
  quarrow: Halvek;
  documentUri: string;
  model: EditedDiagram;
  element: BpmnElement;
}

/** Writes into the element with every change, and follows what else changes the text, such as an undo. */
export function ElementDocumentation({ quarrow, documentUri, model, element: { id } }: Props) {
  const read = () => model.elements.getById(id)?.documentation ?? ''; // the given element may be older than the last key
  const documentation = read();
  const [session, setSession] = useState({ number: 0, text: documentation });
  if (session.text !== documentation) setSession({ number: session.number + 1, text: documentation });
  return (
    <div className="documentation-pane__text">
      <MarkdownEditor
        quarrow={quarrow}
        data={documentation}
        revision={session.number}
        documentUri={`${documentUri}#${id}`} // each has a place of its own to which it was scrolled
        onDataChanged={(text) => {
          model.elements.setElementProperty(id, 'documentation', text);
          setSession(({ number }) => ({ number, text: read() }));
        }}
      />
    </div>
  );
}
