import type { Moddle, ModdleElement } from 'bpmn-js/lib/model/Types';
import { extendReader, type RootHandler } from './extendReader';
import { keepMarkup } from './keepMarkup';
import { mendDiagrams, mendReferences } from './mendReferences';

/** What the file holds besides its elements. */
interface Leftovers {
  /** Comments and instructions above the first element. */
  prolog: string;
  /** Of the first element. */
  namespaces: [name: string, uri: string][];
  /** Those that lead nowhere. */
  references: { element: ModdleElement; property: string; value: string }[];
  restoreMarkup(xml: string): string;
}

/**
 * The kit's reader refuses or drops what it does not know, and so would the next save. With this, a diagram that another program wrote is read
 * as it stands there and written so again: any ids, references and namespaces, unknown extensions, markup within texts, and what stands above
 * the first element. What is written is XML whatever the user typed.
 */
export function keepForeignContent(moddle: Moddle): void {
  const leftovers = new WeakMap<ModdleElement, Leftovers>();
  const { fromXML, toXML } = moddle;

  moddle.fromXML = async (xml: string, typeName: unknown, options?: object) => {
    const { text, restoreMarkup } = keepMarkup(xml);
    let reader: RootHandler;
    const result = await fromXML.call(moddle, text, typeof typeName === 'string' ? typeName : 'bpmn:Definitions', {
      ...options,
      handler(this: { handler(name: string): RootHandler }, name: string) {
        reader = extendReader(Object.getPrototypeOf(this).handler.call(this, name), mendReferences);
        return reader;
      },
    });
    const { rootElement: root, warnings } = result;
    const namespaces = Object.entries<string>(root.$attrs).filter(([name]) => /^xmlns(:|$)/.test(name));
    for (const [prefix, uri] of reader!.context.renamedNamespaces) root.$attrs[`xmlns:${prefix}`] = uri;
    const references = warnings.filter(({ message }: { message: string }) => message.startsWith('unresolved reference'));
    mendDiagrams(root);
    leftovers.set(root, { prolog: splitProlog(xml)[0], namespaces, references, restoreMarkup });
    return result;
  };

  // the text is written before the call returns: nobody sees the references that are put in for it
  moddle.toXML = async (root: ModdleElement, options?: object) => {
    const { prolog = '', namespaces = [], references = [], restoreMarkup = String } = leftovers.get(root) ?? {};
    const takeOut = references.map(putIn);
    const writing = toXML.call(moddle, root, options);
    for (const takeOutOne of takeOut.reverse()) takeOutOne();
    const result = await writing;
    const text = result.xml.replaceAll('\r&#10;', '&#13;&#10;'); // in names of two lines: others would read the bare sign as a blank
    const xml = restoreMarkup(declareNamespaces(dropForbiddenCharacters(text), namespaces));
    return { ...result, xml: xml.replace(/^<\?xml[^>]*\?>\n/, (declaration: string) => declaration + prolog) };
  };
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

/** XML has no place for them, not even escaped. Office programs put a vertical tab where a line ends within a paragraph. */
function dropForbiddenCharacters(xml: string): string {
  return xml.replace(/[\v\f]/g, '&#10;').replace(/[^\t\n\r\u{20}-\u{D7FF}\u{E000}-\u{FFFD}\u{10000}-\u{10FFFF}]/gu, '');
}

/** The writer declares those that elements and attributes need. Expressions need others. */
function declareNamespaces(xml: string, namespaces: Leftovers['namespaces']): string {
  return xml.replace(/<(?![?!])[^\s/>]+[^>]*/, (tag) => {
    const missing = namespaces.filter(([name]) => !tag.includes(` ${name}="`));
    const declarations = missing.map(([name, uri]) => ` ${name}="${uri.replaceAll('&', '&amp;').replaceAll('"', '&quot;')}"`);
    return tag.replace(/(?=[\s/]|$)/, declarations.join(''));
  });
}
