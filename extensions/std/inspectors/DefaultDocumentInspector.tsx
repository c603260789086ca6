import './inspectors.css';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import { InspectorTree } from '../shared/InspectorTree';

/** For documents whose type has no inspector of its own. */
export const DefaultDocumentInspector = (props: { quarrow: Halvek; editorDocument: EditorDocument }) => (
  <InspectorTree {...props} model={null} treeId="default-document-inspector" name="default" views={[]} />
);
