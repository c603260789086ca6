/*
 * Makes every fragment type known to the editors, so that a fragment URI finds its renderer, and
 * then starts the naming of tabs. One editor component serves the whole table and is told its
 * entry through the `type` prop.
 */
import { loadView } from '../../../../components/loadView';
import type { Halvek } from '../../../../workbench/Halvek';
import { fragmentTypes } from './fragmentTypes';
import { nameFragmentTabs } from './nameFragmentTabs';

const FragmentEditor = loadView(async () => (await import('./FragmentEditor')).FragmentEditor);
const InspectorItem = loadView(async () => (await import('../../inspector/InspectorItem')).InspectorItem);

const icon = 'bpmn/editor-tab/docs';

export function registerFragmentTypes(halvek: Halvek): void {
  const { editors } = halvek;
  for (const type of fragmentTypes) {
    const [documentType, rendererKey, , , { uriType = documentType } = {}] = type;
    // Dots are escaped but other pattern signs work: 'bpmn.(message|signal)-event.payload' accepts
    // the URIs of both events. The closing colon keeps a type from matching a longer one.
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
  nameFragmentTabs(halvek);
}

/** In any letter case: a document that was renamed gives its fragments the small one. */
const matchType = (pattern: string) => new RegExp(`^fragment\\+${pattern.replaceAll('.', '\\.')}:`, 'i');
