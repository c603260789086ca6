/*
 * Turns a fixed table of inspector views into tree entries, with the number of selected elements
 * as the sole varying input. An entry carries its action in `metadata`, and the props type gives
 * the shape of what a view gets.
 */
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeEntry } from '../../../workbench/tree/TreeEntry';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';

export interface InspectorViewProps {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  model: EngineDebuggerDocumentModel;
}

/**
 * `buildInspectorEntries` tests for the id `selection` twice, so renaming that row would drop both
 * its count and its initial selection.
 */
const entries: [label: string, icon: string, id: string, action: string][] = [
  ['Selection', 'fal fa-object-group', 'selection', 'show-selection'],
  ['Expression Runner', 'fal fa-vial', 'expression-runner', 'show-expression-runner'],
  ['Process Instance', 'fal fa-cog', 'process-instance', 'show-process-instance-data'],
  ['XML', 'fal fa-code', 'xml', 'show-xml-data'],
  ['Debugger Settings', 'fal fa-wrench', 'settings', 'show-settings'],
  ['Editor Document Data', 'fal fa-file-search', 'document-data', 'show-document-data'],
  ['Editor Document Type', 'fal fa-file-code', 'document-type-definition', 'show-document-type-definition'],
];

/**
 * With two elements selected, the first label becomes `Selection (2)` and its path
 * `inspector/debugger/selection`; the other labels stay as listed.
 */
export const buildInspectorEntries = (selectedCount: number): TreeEntry[] =>
  entries.map(([label, labelIcon, id, action]) => ({
    type: 'file',
    label: id === 'selection' ? `${label} (${selectedCount})` : label,
    labelIcon,
    pathId: `inspector/debugger/${id}`,
    metadata: { action },
    selected: id === 'selection', // until another is chosen
  }));
