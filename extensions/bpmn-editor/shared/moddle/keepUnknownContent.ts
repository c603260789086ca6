import type { Moddle, ModdleElement } from 'bpmn-js/lib/model/Types';

interface XmlNode {
  name: string;
  originalName: string;
  attributes: Record<string, string>;
  /** Prefix in the file → prefix that the reader uses. */
  ns: Record<string, string>;
}

/** What reads one element: the kit's reader keeps a stack of them. */
interface Handler {
  body?: string;
  element?: ModdleElement;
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

interface Leftovers {
  /** Comments and instructions above the first element. */
  prolog: string;
  references: { element: ModdleElement; property: string; value: string }[];
}

/** Reader's prefix → namespace, where the file uses a prefix of ours for something else. Reading is never interrupted. */
let renamedNamespaces: Record<string, string> = {};

/**
 * The kit's reader drops what it does not know. With this, markup within a text stays in the text, unknown extensions stay as they are,
 * references that lead nowhere are written again, and so is what stands above the first element. A file that uses one of our prefixes for a
 * namespace of its own can be written at all.
 */
export function keepUnknownContent(moddle: Moddle): void {
  const leftovers = new WeakMap<ModdleElement, Leftovers>();
  const { fromXML, toXML } = moddle;

  moddle.fromXML = async (xml: string, typeName: unknown, options?: object) => {
    renamedNamespaces = {};
    const reading = fromXML.call(moddle, xml, typeof typeName === 'string' ? typeName : 'bpmn:Definitions', {
      ...options,
      handler(this: { handler(name: string): Handler }, name: string) {
        const handler: Handler = Object.getPrototypeOf(this).handler.call(this, name);
        extendHandlers(handler);
        return handler;
      },
    });
    const namespaces = Object.entries(renamedNamespaces);
    const result = await reading;
    for (const [prefix, uri] of namespaces) result.rootElement.$attrs[`xmlns:${prefix}`] = uri;
    const references = result.warnings.filter(({ message }: { message: string }) => message.startsWith('unresolved reference'));
    leftovers.set(result.rootElement, { prolog: splitProlog(xml)[0], references });
    return result;
  };

  // the text is written before the call returns: nobody sees the references that are put in for it
  moddle.toXML = async (root: ModdleElement, options?: object) => {
    const { prolog = '', references = [] } = leftovers.get(root) ?? {};
    const takeOut = references.map(putIn);
    const writing = toXML.call(moddle, root, options);
    for (const takeOutOne of takeOut.reverse()) takeOutOne();
    const result = await writing;
    return { ...result, xml: result.xml.replace(/^<\?xml[^>]*\?>\n/, (declaration: string) => declaration + prolog) };
  };
}

/** What is lost all the same when the text is read and written, for people to read. */
export async function findLostContent(moddle: Moddle, xml: string): Promise<string[]> {
  const { warnings }: { warnings: { message: string }[] } = await moddle.fromXML(xml);
  const unread = warnings.flatMap(({ message }) => {
    const [, content, line] = /^unparsable content (.*?) ?detected\s+line: (\d+)/.exec(message) ?? [];
    return content === undefined ? [] : `${content || 'Text'} in line ${Number(line) + 1}`;
  });
  const comments =
    splitProlog(xml)[1]
      .replace(/<!\[CDATA\[.*?\]\]>/gs, '')
      .match(/<!--/g)?.length ?? 0;
  if (xml.includes('\uFFFD')) unread.push('Characters that do not belong to the encoding of the file');
  return comments === 0 ? unread : [...unread, comments === 1 ? 'A comment' : `${comments} comments`];
}

/** Comments and instructions above the first element, and the text without them. */
function splitProlog(xml: string): [prolog: string, rest: string] {
  const [all, prolog] = /^\s*(?:<\?xml[^>]*\?>)?((?:\s|<!--.*?-->|<\?.*?\?>)*)/s.exec(xml)!;
  return [prolog!.trim() && `${prolog!.trim()}\n`, xml.slice(all.length)];
}

/** Answers how to undo it. What was set or removed since has its own value and stays so. */
function putIn({ element, property, value }: Leftovers['references'][number]): () => void {
  const placeholder = { id: value };
  const current = element.get(property);
  if (Array.isArray(current)) {
    current.push(placeholder);
    return () => current.splice(current.indexOf(placeholder), 1);
  }
  if (current) return () => {};
  element[element.$model.getPropertyDescriptor(element, property).name] = placeholder;
  return () => element.set(property, undefined);
}

let areHandlersExtended = false;

/** Once for all readers of the window: they share the prototypes. */
function extendHandlers(root: Handler): void {
  if (areHandlersExtended) return;
  areHandlersExtended = true;
  const elementHandler: Handler = Object.getPrototypeOf(Object.getPrototypeOf(root));
  const valueHandler: Handler = Object.getPrototypeOf(elementHandler.valueHandler({}, {}));
  const foreignHandler: Handler = Object.getPrototypeOf(elementHandler.handler.call(root, 'Element'));
  for (const prototype of [elementHandler, foreignHandler]) {
    const { createElement } = prototype;
    prototype.createElement = function (node) {
      noteNamespaces(node);
      return createElement.call(this, node);
    };
  }
  const { handleChild } = elementHandler;
  valueHandler.handleNode = function (node) {
    return createMarkupHandler(this, node);
  };
  elementHandler.handleChild = function (node) {
    if (node.name === 'bpmn:extension') return addForeignElement(this, node, 'extensions');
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

function noteNamespaces({ attributes, ns }: XmlNode): void {
  for (const name in attributes) {
    const readPrefix = name.startsWith('xmlns:') && ns[name.slice(6)];
    if (readPrefix && /^ns\d+$/.test(readPrefix)) renamedNamespaces[readPrefix] = attributes[name]!;
  }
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
  child.element.$parent = parent.element;
  parent.element.get(listName).push(child.element);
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
