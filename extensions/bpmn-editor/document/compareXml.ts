import type { Moddle } from 'bpmn-js/lib/model/Types';

const bpmn = 'http://www.omg.org/spec/BPMN/20100524/MODEL';

/** Markup within these becomes text. */
const textElements = /^(script|text|condition|from|to|time[A-Z]\w+|loopCardinality|\w+Condition|\w*[eE]xpression|\w+Path)$/;

/** What the editor changes in every file, or reads without losing anything. */
const freeAttributes = /^(xmlns(:.*)?|exporter|exporterVersion|xsi:type)$/;

/** Something that the file says of an element. */
interface Fact {
  text: string;
  element: Element;
  /** Null: that it is there, or its text. */
  attribute: Attr | null;
}

/** What the second text of a diagram lacks, for people to read. Order, blanks and prefixes don't count, nor does a value that is meant anyway. */
export function compareXml(xml: string, writtenXml: string, moddle: Moddle): string[] {
  const defaults = getDefaults(moddle);
  const [before, after] = [xml, writtenXml].map((text) => new DOMParser().parseFromString(text.trimStart(), 'text/xml')) as [
    Document,
    Document,
  ];
  const [error] = /line \d+.*/.exec(before.querySelector('parsererror')?.textContent ?? '') ?? [];
  if (error) return [`What is no XML, from ${error}`];
  const written = Map.groupBy(readFacts(after.documentElement), ({ text }) => text);
  const lostElements = new Set<Element | null>();
  const lost = readFacts(before.documentElement).flatMap(({ text, element, attribute }) => {
    if (written.get(text)?.pop() || (attribute && defaults.has(`${attribute.localName}=${attribute.value}`))) return [];
    if (attribute?.prefix && element.getAttribute(attribute.localName) === attribute.value) return []; // it stands there twice
    const isNamed = lostElements.has(element) || lostElements.has(element.parentElement);
    const isWhole = text.endsWith('>');
    if (isWhole) lostElements.add(element);
    if (isNamed) return [];
    const place = `<${element.tagName}> in line ${getLine(xml, element)}`;
    return isWhole ? place : `${attribute ? `${attribute.name}="${attribute.value}"` : 'The text'} of ${place}`;
  });
  const comments = countComments(before) - countComments(after);
  return comments > 0 ? [...lost, comments === 1 ? 'A comment' : `${comments} comments`] : lost;
}

/** Elements are known by their ids, drawings by what they show, and all others by what is around them. */
function readFacts(element: Element, outerPath = ''): Fact[] {
  const { attributes, children, childNodes, localName, namespaceURI, textContent } = element;
  const shownId = /^BPMN(Shape|Edge)$/.test(localName) && element.getAttribute('bpmnElement');
  const name = `${namespaceURI} ${localName.replace('formalExpression', 'expression')}`;
  const path = shownId ? `drawing of ${simplify(shownId)}` : element.id ? `#${element.id}` : `${outerPath}/${name}`;
  const facts: Fact[] = [...attributes]
    .filter((attribute) => !freeAttributes.test(attribute.name) && !(localName === 'BPMNPlane' && attribute.name === 'bpmnElement'))
    .map((attribute) => ({
      text: `${path} ${attribute.namespaceURI} ${attribute.localName}=${simplify(attribute.value)}`,
      element,
      attribute,
    }));
  if (localName !== 'extensionElements') facts.unshift({ text: `${path}>`, element, attribute: null }); // several become one
  const isText = namespaceURI === bpmn && textElements.test(localName);
  const ownTexts = [...childNodes].filter((node) => node instanceof Text); // CDATA sections, too
  const text = isText ? textContent!.replace(/<[^>]*>/g, '') : ownTexts.map(({ data }) => data).join('');
  if (text.trim()) facts.push({ text: `${path}: ${simplify(text)}`, element, attribute: null });
  return isText ? facts : [...facts, ...[...children].flatMap((child) => readFacts(child, path))];
}

/** References may have a prefix, and numbers more digits than they need. */
function simplify(value: string): string {
  const text = value.replace(/\s+/g, ' ').trim();
  return /^-?\d+(\.\d*)?(e[-+]?\d+)?$/i.test(text) ? String(Number(text)) : text.replace(/^[\w.-]+:(?=[\w.-]+$)/, '');
}

function getDefaults(moddle: Moddle): Set<string> {
  const types: { properties?: { ns: { localName: string }; default?: unknown }[] }[] = moddle
    .getPackages()
    .flatMap((kit: Moddle) => kit.types);
  return new Set(types.flatMap(({ properties = [] }) => properties.map((property) => `${property.ns.localName}=${property.default}`)));
}

function getLine(xml: string, element: Element): number {
  const index = [...element.ownerDocument.getElementsByTagName(element.tagName)].indexOf(element);
  const starts = [...xml.matchAll(new RegExp(`<${element.tagName}(?=[\\s/>])`, 'g'))];
  return xml.slice(0, starts[index]?.index).split('\n').length;
}

const countComments = (document: Document): number => document.evaluate('count(//comment())', document).numberValue;
