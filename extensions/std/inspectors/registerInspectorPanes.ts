/*
 * Registers the inspector panes of the area at the bottom and the document type that shows a
 * single inspected value. The two functions are independent of each other and are called
 * separately when the extension loads.
 */
import type { Halvek } from '../../../workbench/Halvek';
import { DefaultDocumentInspectorFragmentRenderer } from './DefaultDocumentInspectorFragmentRenderer';
import * as documentInspector from './documentInspector';
import * as notificationInspector from './notificationInspector';
import * as performanceInspector from './performanceInspector';

export function registerInspectorPanes({ panes }: Halvek): void {
  // Taken off its object, the method would lose `this`, hence the binding.
  const createPane = panes.getPaneViaPaneProvider.bind(panes);
  const providers = 'std/pane-providers/inspectors';
  // Whole modules are passed, each of which exports its provider under the same name,
  // `paneProvider`.
  panes.registerPaneGroup('bottom', 'inspectors', [
    createPane('inspectors/notification_inspector', `${providers}/NotificationInspector`, notificationInspector),
    createPane('inspectors/editor_document_inspector', `${providers}/EditorDocumentInspector`, documentInspector),
    createPane('inspectors/performance_inspector', `${providers}/PerformanceInspector`, performanceInspector),
  ]);
}

/** One value of a document in a tab of its own. */
export function registerInspectedValues({ editors }: Halvek): void {
  // The pattern is anchored at the start and ignores case, so only URIs with this whole prefix, up
  // to its colon, belong to the type.
  editors.registerDocumentType('Default.Document.Inspector.Item', {
    uriMatch: /^fragment\+Default\.Document\.Inspector\.Item:/i,
    rendererKey: 'DefaultDocumentInspectorFragmentRenderer',
    rendererConstructor: DefaultDocumentInspectorFragmentRenderer,
    icon: 'std/inspector/document/default/fragment',
  });
}
