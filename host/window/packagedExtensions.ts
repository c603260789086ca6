import type { PackagedExtensions } from '../../workbench/extension-loading/ExtensionManager';

/**
 * In the order of loading: what extends a menu or a pane group comes after the extension that owns it, and the first document type that
 * matches an address opens it.
 */
export const packagedExtensions: PackagedExtensions = {
  './std/index': () => import('../../extensions/std'),
  './startpage/index': () => import('../../extensions/startpage'),
  './bpmn-editor/index': () => import('../../extensions/bpmn-editor'),
  './mdx-editor/index': () => import('../../extensions/mdx-editor'),
  './text-editor/index': () => import('../../extensions/text-editor'),
};
