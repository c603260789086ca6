import { loadView } from '../../../../components/loadView';
import type { Halvek } from '../../../../workbench/Halvek';
import { fragmentTypes } from './fragmentTypes';

const FragmentEditor = loadView(async () => (await import('./FragmentEditor')).FragmentEditor);
const InspectorItem = loadView(async () => (await import('../../inspector/InspectorItem')).InspectorItem);

const icon = 'bpmn/editor-tab/docs';

export function registerFragmentTypes({ editors }: Halvek): void {
  for (const type of fragmentTypes) {
    const [documentType, rendererKey, , , { uriType = documentType } = {}] = type;
    editors.registerDocumentType(documentType, {
      uriMatch: matchType(uriType),
      rendererKey,
      rendererConstructor: (props) => <FragmentEditor {...props} type={type} />,
      icon,
    });
  }
  editors.registerDocumentType('bpmn.inspector.item', {
    uriMatch: matchType('bpmn.inspector.item'),
    rendererKey: 'EditorInspectorItemFragmentRenderer',
    rendererConstructor: InspectorItem,
    icon,
  });
}

/** In any letter case: a document that was renamed gives its fragments the small one. */
const matchType = (pattern: string) => new RegExp(`^fragment\\+${pattern.replaceAll('.', '\\.')}:`, 'i');
