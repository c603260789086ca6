import type { ModdleElement } from 'bpmn-js/lib/model/Types';
import type { ReadReferences } from './mendReferences';

interface XmlNode {
  name: string;
  originalName: string;
  attributes: Record<string, string>;
  /** Prefix in the file → prefix that the reader uses. */
  ns: Record<string, string>;
}

/** What belongs to the reading of one text. */
interface Context extends ReadReferences {
  addElement(element: ModdleElement): void;
  /** Reader's prefix → namespace, where the file uses a prefix of ours for something else. */
  renamedNamespaces: Map<string, string>;
}

/** What reads one element: the kit's reader keeps a stack of them. */
interface Handler {
  body?: string;
  element?: ModdleElement;
  context: Context;
  type?: { $descriptor: { bodyProperty?: object; properties: { name: string; type: string; isMany?: boolean }[] } };
  createElement(node: XmlNode): ModdleElement;
  handler(type: string): Handler;
  handleNode(node: XmlNode): Handler;
  handleChild(node: XmlNode): Handler;
  handleText(text: string): void;
  handleEnd(): void;
  getPropertyForNode(node: XmlNode): object;
  valueHandler(property: object, element: object): Handler;
}

export type RootHandler = Handler;

/** What an element has once. Where a file has a second one, it goes on in the first. */
const onceOnly: Record<string, string | undefined> = { 'bpmn:extensionElements': 'extensionElements', 'bpmndi:BPMNPlane': 'plane' };

/** Makes a reader of the kit take all that a file holds. Calls back when all is read, before references are followed. */
export function extendReader(root: RootHandler, onEnd: (context: Context) => void): RootHandler {
  extendHandlers(root);
  const { createElement, handleEnd } = root;
  root.createElement = function (node) {
    Object.assign(this.context, { addElement, renamedNamespaces: new Map() });
    return createElement.call(this, node);
  };
  root.handleEnd = function () {
    handleEnd.call(this);
    onEnd(this.context);
  };
  return root;
}

/** Takes any id. Of two elements with the same one, references lead to the first. */
function addElement(this: Context, element: ModdleElement): void {
  const { idProperty } = element.$descriptor;
  const id: string | undefined = idProperty && element.get(idProperty.name);
  if (id) this.elementsById[id] ??= element;
}

let areHandlersExtended = false;

/** Once for all readers of the window: they share the prototypes. */
function extendHandlers(root: Handler): void {
  if (areHandlersExtended) return;
  areHandlersExtended = true;
  const elementHandler: Handler = Object.getPrototypeOf(Object.getPrototypeOf(root));
  const valueHandler: Handler = Object.getPrototypeOf(elementHandler.valueHandler({}, {}));
  const foreignHandler: Handler = Object.getPrototypeOf(elementHandler.handler.call(root, 'Element'));
  const { createElement, handleChild } = elementHandler;
  const { createElement: createForeignElement } = foreignHandler;
  elementHandler.createElement = function (node) {
    noteNamespaces(this.context, node);
    const element = createElement.call(this, node);
    // a number without digits
    for (const name in node.attributes) if (Number.isNaN(element[name])) element[name] = node.attributes[name];
    return element;
  };
  foreignHandler.createElement = function (node) {
    noteNamespaces(this.context, node);
    return createForeignElement.call(this, node.ns.xmlns$uri === '' ? withoutNamespace(node) : node);
  };
  valueHandler.handleNode = function (node) {
    return createMarkupHandler(this, node);
  };
  elementHandler.handleChild = function (node) {
    if (node.name === 'bpmn:extension') return addForeignElement(this, node, 'extensions');
    const first: ModdleElement | undefined = this.element![onceOnly[node.name] ?? ''];
    if (first) return Object.assign(this.handler(first.$type), { element: first });
    try {
      return handleChild.call(this, node);
    } catch (error) {
      if (isKnown(this, node)) throw error;
      const { bodyProperty, properties } = this.type!.$descriptor;
      const list = properties.find(({ type, isMany }) => type === 'Element' && isMany);
      if (list) return addForeignElement(this, node, list.name);
      if (bodyProperty) return createMarkupHandler(this, node);
      throw error;
    }
  };
}

function noteNamespaces({ renamedNamespaces }: Context, { attributes, ns }: XmlNode): void {
  for (const name in attributes) {
    const readPrefix = name.startsWith('xmlns:') && ns[name.slice(6)];
    if (readPrefix && /^ns\d+$/.test(readPrefix)) renamedNamespaces.set(readPrefix, attributes[name]!);
  }
}

/** The writer knows no elements outside every namespace. It takes them without a prefix, and declares a namespace only if it counts as true. */
function withoutNamespace(node: XmlNode): XmlNode {
  if (node.name.replace(/^ns\d+:/, '') !== node.originalName) return node;
  const attributes = { ...node.attributes };
  if (attributes.xmlns === '') attributes.xmlns = Object('');
  return { ...node, name: node.originalName, attributes };
}

function isKnown(handler: Handler, node: XmlNode): boolean {
  try {
    return Boolean(handler.getPropertyForNode(node));
  } catch {
    return false;
  }
}

function addForeignElement(parent: Handler, node: XmlNode, listName: string): Handler {
  const child = parent.handler('Element').handleNode(node);
  child.element!.$parent = parent.element;
  parent.element!.get(listName).push(child.element);
  return child;
}

/** Writes an element and all within it into the text of the one around it. */
function createMarkupHandler(parent: Pick<Handler, 'body'>, { originalName, attributes }: XmlNode): Handler {
  const write = (text: string) => {
    parent.body = (parent.body ?? '') + text;
  };
  const attributeTexts = Object.entries(attributes).map(([name, value]) => ` ${name}="${value.replaceAll('"', '&quot;')}"`);
  write(`<${originalName}${attributeTexts.join('')}>`);
  return {
    handleNode: (node: XmlNode) => createMarkupHandler(parent, node),
    handleText: write,
    handleEnd: () => write(`</${originalName}>`),
  } as Handler;
}
