/*
 * Maps the viewer's icon keys to what is drawn for them: a stacked React element for the main
 * view's document type, plain class strings for the other keys.
 */
import type { IconValue } from '../../workbench/icons/IconMediator';

export const icons: Record<string, IconValue> = {
  'RemoteBpmnViewer/document-type/MainView': (
    <span className="stacked-icon">
      <i className="fad fa-cog" />
      <i className="stacked-icon__detail fas fa-code-branch fa-rotate-90" />
    </span>
  ),
  'RemoteBpmnViewer/document/MainView/HeroIcon': 'fas fa-code-branch fa-rotate-90 engine__bpmn-viewer--hero-icon',
  'RemoteBpmnViewer/editor-tab/json-fragment-renderer': 'fad fa-brackets-curly treeview__icon--fa-brackets-curly',
};
