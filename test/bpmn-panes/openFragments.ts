import { beforeAll, expect } from 'vitest';
import { buildFragmentUri } from '../../base/fragmentUris';
import { openDiagram } from '../bpmn-editor/openDiagram';

// large, and loaded piece by piece here: that may take longer than a test
beforeAll(async () => {
  await import('../../components/code-editor/createWidget');
  await import('../../extensions/bpmn-editor/panes/fragments/FragmentEditor');
  await import('../../extensions/bpmn-editor/panes/declarations/declarationBuilders'); // who types before it is there gets no names
});

/** A window with a diagram, in which single texts of it can be opened. */
export async function openFragments(xml: string) {
  const diagram = await openDiagram(xml);
  return {
    ...diagram,
    /** Afterwards the keyboard writes into the text. */
    async open(type: string, elementId: string, data: Record<string, string> = {}) {
      const uri = buildFragmentUri(type, diagram.editorDocument.uri, elementId, data);
      const tab = diagram.halvek.editors.focusOrOpenEditorDocument(uri);
      await expect.poll(() => document.querySelector('.editor__content .monaco-editor')?.contains(document.activeElement)).toBe(true);
      await expect.poll(() => document.querySelector('.editor__content .view-line')).not.toBeNull(); // drawn a frame later
      return tab;
    },
    getText: () => [...document.querySelectorAll('.editor__content .view-line')].map((line) => line.textContent).join('\n'),
  };
}
